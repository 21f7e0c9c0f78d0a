/** What waited for the network: appointment documents, new leads. */
interface WaitingQueue<Entry> {
  /** What waits at the moment, oldest first. */
  entries(): readonly Entry[];
  /** Whether something newer is on its way to the server that this entry must not follow. */
  isHeldBack?(entry: Entry): boolean;
  /** Sends an entry, and tells whether the server answered it, be it with a refusal. */
  send(entry: Entry): Promise<boolean>;
  remove(entry: Entry): void;
  /** Called when an entry stays in the queue, because the server did not answer. */
  onUnanswered(): void;
}

/** Milliseconds between two entries, and before the first. */
const pace = 5000;

/** Entries on their way, in any run. */
const underWay = new Set<unknown>();

/**
 * Sends what waits, one entry after the other, each once. The queue is read anew each time, for the worker goes on
 * meanwhile: entries come, are replaced by newer ones, or become needless. Ends when all have had their answer.
 */
export async function resend<Entry>(queue: WaitingQueue<Entry>): Promise<void> {
  const handedOver = new Set<Entry>();
  const sends: Promise<void>[] = [];

  const handOver = async (entry: Entry) => {
    handedOver.add(entry);
    underWay.add(entry);
    const isAnswered = await queue.send(entry);
    underWay.delete(entry);
    if (isAnswered) queue.remove(entry);
    else queue.onUnanswered();
  };

  for (let left = 1; left > 0; ) {
    await new Promise((resolve) => setTimeout(resolve, pace));
    const waiting = queue.entries().filter((entry) => !handedOver.has(entry));
    const next = waiting.findIndex((entry) => !underWay.has(entry) && !queue.isHeldBack?.(entry));
    if (next >= 0) sends.push(handOver(waiting[next]));
    left = waiting.length - (next >= 0 ? 1 : 0);
  }
  await Promise.all(sends);
}
