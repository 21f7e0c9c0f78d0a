import type { PositionFix } from "phone/bridge";
import { positionService } from "phone/phone";
import { type CallingScreen, closePopup, tell } from "requests/calling-screen";
import type { Position } from "../store/event-types";

const precisely = { enableHighAccuracy: true, timeout: 5000, maximumAge: 75_000 };

interface PositionFailure {
  code: number;
  message: string;
}

const warn = (line: string) => console.warn(`[VE Vazuru] Getting geolocation failed : ${line}`);

const failureLines: Readonly<Record<number, (message: string) => string>> = {
  1: (message) => `Code 1 > ${message}`,
  2: () => "Code 2 > Position is forbidden",
  3: (message) => `Code 3 > ${message}`,
};

/**
 * Finds where the worker is and hands it to `updatePosition`, together with the calling screen. A phone without
 * positions has failed to find it.
 */
export function getCurrentPosition<Screen extends CallingScreen>(
  updatePosition: (position: PositionFix, component?: Screen) => void,
  component?: Screen,
  errorCallBack?: (failure: PositionFailure) => void,
): void {
  const fail = (failure: PositionFailure) => {
    const line = failureLines[failure.code]?.(failure.message);
    if (line) warn(line);
    closePopup(component, "loader");
    tell(component, { loading: false, error: true, errorGPS: true });
    errorCallBack?.(failure);
  };
  const service = positionService();
  if (service) service.getCurrentPosition((position) => updatePosition(position, component), fail, precisely);
  else fail({ code: 0, message: "" });
}

/** Where the worker is now; empty when the phone cannot tell, for the work goes on without. */
export const findPosition = () =>
  new Promise<Position>((resolve) => {
    const service = positionService();
    if (!service) return resolve({});
    service.getCurrentPosition(
      ({ coords }) => resolve({ lon: coords.longitude, lat: coords.latitude }),
      ({ code, message }) => {
        if (code === 1) warn(failureLines[code](message));
        resolve({});
      },
      precisely,
    );
  });
