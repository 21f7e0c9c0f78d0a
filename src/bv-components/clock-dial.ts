export const DIAL_WIDTH = 275;
export const ITEM_RADIUS = 20;
export const INNER_RING_MARGIN = 30;

/** Halfway between the two hour rings, give or take: nearer to the centre the finger means the inner one. */
const INNER_RING_LIMIT = 95;

export interface Placement {
  left: number;
  top: number;
}

/** Lays the values out clockwise from 12 o'clock on a circle inside a square. */
export function createRound<Value, Item>(
  values: readonly Value[],
  width: number,
  itemRadius: number,
  margin: number,
  factory: (value: Value, placement: Placement) => Item,
): Item[] {
  const centre = width / 2;
  const radius = centre - margin - itemRadius;
  return values.map((value, index) => {
    const angle = (index * 2 * Math.PI) / values.length;
    return factory(value, {
      left: centre + radius * Math.sin(angle) - itemRadius,
      top: centre - radius * Math.cos(angle) - itemRadius,
    });
  });
}

const clockwiseFromTop = (dx: number, dy: number) => (Math.atan2(dy, dx) + Math.PI / 2) / (2 * Math.PI);

/** The hour under a pointer that is (dx, dy) away from the dial's centre. */
export function hourAt(dx: number, dy: number, mode?: number): number {
  const hour = (Math.round(12 * clockwiseFromTop(dx, dy)) + 12) % 12;
  const isInner = mode === 24 && Math.hypot(dx, dy) < INNER_RING_LIMIT;
  if (isInner) return hour && hour + 12;
  return hour || 12;
}

export const minuteAt = (dx: number, dy: number, step = 1) =>
  (step * Math.round((60 * clockwiseFromTop(dx, dy)) / step) + 60) % 60;

/** Degrees that turn the hand, which hangs down at rest, to the value. */
export function handRotation(value: number, valuesPerTurn: number): number {
  const rotation = (value / valuesPerTurn) * 360 - 180;
  return rotation < 0 ? rotation + 360 : rotation;
}
