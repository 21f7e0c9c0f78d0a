/** The globals that the loader shares with the scripts of the page. */
export const page = globalThis as unknown as Record<string, unknown>;

export function logError(msg: string): void {
  console.error(msg);
}

export function logWarn(msg: string): void {
  console.warn(msg);
}

export function loadScript(url: string, callback: (error?: unknown) => void): void {
  const script = document.createElement("script");
  // Scripts run as they arrive, not in the order in which they were added.
  script.async = true;
  script.src = url;
  script.onload = () => callback();
  // The error event does not tell the reason, so the callback gets an error of its own.
  script.onerror = () => callback(new Error("the script cannot be fetched"));
  document.head.append(script);
}

/**
 * Returns at once and reports neither arrival nor failure.
 */
export function addStyleSheet(url: string): void {
  const link = document.createElement("link");
  link.rel = "stylesheet";
  link.type = "text/css";
  link.href = url;
  document.head.append(link);
}
