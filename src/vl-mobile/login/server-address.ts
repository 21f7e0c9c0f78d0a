/** The address that the worker means: a phone's keyboard likes to add a blank to it, and its last "/" is rarely typed. */
export function serverAddress(typed = ""): string {
  const address = typed.trim();
  return !address || address.endsWith("/") ? address : `${address}/`;
}
