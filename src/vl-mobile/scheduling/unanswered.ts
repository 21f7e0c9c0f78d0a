import type { DateInterval } from "./request-rules";

interface Asked<Answer> {
  what: string;
  window: DateInterval;
  askedAt: number;
  answer: Promise<Answer>;
}

/** A window that the worker leaves alone begins when its form opens, so it has moved on with the clock. */
function isSameWindow(now: DateInterval, { window, askedAt }: Asked<unknown>): boolean {
  const passed = Date.now() - askedAt + 60_000;
  return (["start", "end"] as const).every((end) => {
    const moved = Date.parse(now[end]) - Date.parse(window[end]);
    return moved >= 0 && moved <= passed;
  });
}

/**
 * The last request for something new, until it is answered. A worker who goes back and asks for the same again gets the
 * first answer: the server would plan it twice.
 */
export class Unanswered<Answer> {
  private last?: Asked<Answer>;

  askOnce(about: readonly unknown[], window: DateInterval, ask: () => Promise<Answer>): Promise<Answer> {
    const what = JSON.stringify(about);
    if (this.last?.what === what && isSameWindow(window, this.last)) return this.last.answer;
    const answer = ask().finally(() => {
      if (this.last === asked) this.last = undefined;
    });
    const asked = { what, window, askedAt: Date.now(), answer };
    this.last = asked;
    return answer;
  }

  forget() {
    this.last = undefined;
  }
}
