/** Decimal degrees in words: 2°21'7'' E. `kind` is 1 for a longitude; everything else is a latitude. */
export function formatGeoCoordinate(value: number | string, kind: number): string {
  const degrees = Number(value);
  const [positive, negative] = kind === 1 ? ["E", "W"] : ["N", "S"];
  const size = Math.abs(degrees);
  const minutes = (size % 1) * 60;
  const seconds = (minutes % 1) * 60;
  return `${Math.trunc(size)}°${Math.trunc(minutes)}'${Math.trunc(seconds)}'' ${degrees < 0 ? negative : positive}`;
}
