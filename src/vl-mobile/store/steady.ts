import { shallowEqual } from "react-redux";

/**
 * Gives the selector's last result again as long as the new one holds the same values. Without it each line of the log
 * would draw the connected screens anew.
 */
export function steady<Arguments extends unknown[], Result extends object>(select: (...given: Arguments) => Result) {
  let last: Result | undefined;
  return (...given: Arguments): Result => {
    const next = select(...given);
    if (!last || !shallowEqual(last, next)) last = next;
    return last;
  };
}
