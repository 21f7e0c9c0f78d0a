import { Message } from "bv-react-utils/intl";

/** A duration in words; begun minutes do not count. */
export function SecToMin(seconds: number): string {
  const minutes = Math.floor(seconds / 60);
  const hours = Math.floor(minutes / 60);
  const rest = minutes % 60;
  if (!hours) return `${minutes} min`;
  return rest ? ` ${hours} h ${rest} min ` : `${hours} h`;
}

/** A distance in words. */
export function MToKM(metres: number): string {
  if (metres <= 0) return " 0 km ";
  return metres < 1000 ? `${metres} m` : ` ${(metres / 1000).toFixed(2)} km `;
}

/** How far and how long the way to a place is. */
export interface RouteFigures {
  /** As the map service words it. */
  estimatedDistance: string | number;
  /** In seconds; a text while no way is known. */
  estimatedTime: number | string;
}

interface TravelFiguresProps extends RouteFigures {
  /** Puts the seconds into words. */
  writeTime?: (seconds: number) => string;
}

export const TravelFigures = ({ estimatedDistance, estimatedTime, writeTime = SecToMin }: TravelFiguresProps) => (
  <p className="travel-figures">
    <Message id="route.distance" />: <span>{estimatedDistance}</span>
    <br />
    <Message id="route.time" />: <span>{typeof estimatedTime === "number" ? writeTime(estimatedTime) : 0}</span>
  </p>
);
