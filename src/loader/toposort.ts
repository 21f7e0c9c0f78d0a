import { logError } from "./page";

/** The first name comes before the second. */
export type Edge = [before: string, after: string];

/** Every name once, in an order that keeps all pairs but those that close a circle, which are reported. */
export function toposort(edges: Edge[]): string[] {
  const successors = new Map<string, string[]>();
  for (const [before, after] of edges) {
    if (!successors.has(before)) successors.set(before, []);
    if (!successors.has(after)) successors.set(after, []);
    successors.get(before)?.push(after);
  }
  const visited = new Set<string>();
  const chain = new Set<string>();
  const finished: string[] = [];
  function visit(name: string): void {
    if (visited.has(name)) return;
    visited.add(name);
    chain.add(name);
    for (const successor of successors.get(name) ?? []) {
      if (chain.has(successor)) logError(`Circular dependency : ${successor} is in ${name}`);
      else visit(successor);
    }
    chain.delete(name);
    finished.push(name);
  }
  for (const name of successors.keys()) visit(name);
  return finished.reverse();
}
