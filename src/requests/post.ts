/** The envelope of every reply of the application server. */
export interface Result {
  success: boolean;
  detail?: string;
  errorCode?: number;
}

export interface Envelope {
  result: Result;
}

/** A reply that could be read, whatever it says; or the reason why there is none. */
export type Reply<Body> =
  { ok: true; status: number; body: Body & Envelope } | { ok: false; status?: number; failure: string };

export const requestHeader = { "Content-Type": "application/json" };

/** Milliseconds after which a request on which nothing has moved has failed. */
export const standstill = 120_000;

export interface PostOptions {
  /** How often a transfer that fails is tried in all. */
  tries?: number;
  /** Asked before a failed transfer is tried again: something newer may have taken its place. */
  isWanted?(): boolean;
  /** Milliseconds until the reply must have begun, all tries included. */
  timeout?: number;
  /** A status outside 200 to 299 is a failure, whatever the body says. */
  successStatusOnly?: boolean;
}

/** Repeats a failed transfer, waiting a little longer each time. */
export async function fetch_retry(
  address: string,
  request: RequestInit,
  tries: number,
  isWanted = () => true,
): Promise<Response> {
  for (let attempt = 1; ; attempt++) {
    try {
      return await fetch(address, request);
    } catch (failure) {
      if (attempt >= tries) throw failure;
      await new Promise((resolve) => setTimeout(resolve, 200 * attempt));
      if (request.signal?.aborted || !isWanted()) throw failure;
    }
  }
}

const failureText = (failure: unknown) => (failure instanceof Error ? failure.message : String(failure));

/** The columns of a report table and the values of its rows belong together by their places. */
const pairedLists: readonly unknown[] = ["fields", "values"];

/**
 * Makes the null fields of a parsed reply undefined, at every depth, and drops the null entries of its lists. The keys
 * stay, so that a reply laid over a stored record still takes an older value away.
 */
function withoutNulls<Value>(value: Value, name?: string): Value {
  if (Array.isArray(value)) {
    const entries = pairedLists.includes(name) ? value : value.filter((entry) => entry !== null);
    return entries.map((entry) => withoutNulls(entry)) as Value;
  }
  if (typeof value === "object" && value !== null)
    for (const key in value) value[key] = value[key] === null ? (undefined as never) : withoutNulls(value[key], key);
  return value;
}

/** Reads a reply to its end; `onPart` is told of each part that arrives. */
async function textOf(response: Response, onPart: () => void): Promise<string> {
  const reader = response.body?.getReader();
  const decoder = new TextDecoder();
  let text = "";
  for (;;) {
    const part = await reader?.read();
    if (!part || part.done) return text + decoder.decode();
    text += decoder.decode(part.value, { stream: true });
    onPart();
  }
}

/** Posts a JSON operation to the application server. Every failure is an answer, none is thrown. */
export async function post<Body>(
  serverUrl: string,
  operation: string,
  body: object,
  { tries = 1, isWanted, timeout = standstill, successStatusOnly }: PostOptions = {},
): Promise<Reply<Body>> {
  const abort = new AbortController();
  let timer: ReturnType<typeof setTimeout> | undefined;
  const giveTime = (milliseconds: number) => {
    clearTimeout(timer);
    timer = setTimeout(() => abort.abort(new Error("The server does not answer")), milliseconds);
  };
  let status: number | undefined;
  try {
    giveTime(timeout);
    const address = `${serverUrl}rest/vlmobile/json/${operation}.json`;
    const request = { method: "POST", headers: requestHeader, body: JSON.stringify(body), signal: abort.signal };
    const response = await fetch_retry(address, request, tries, isWanted);
    giveTime(standstill);
    status = response.status;
    if (successStatusOnly && !response.ok) return { ok: false, status, failure: response.statusText || `${status}` };
    const text = await textOf(response, () => giveTime(standstill));
    const reply = withoutNulls(JSON.parse(text) as Body & Envelope);
    if (typeof reply?.result !== "object") return { ok: false, status, failure: "unreadable reply" };
    return { ok: true, status, body: reply };
  } catch (failure) {
    return { ok: false, status, failure: failureText(failure) };
  } finally {
    clearTimeout(timer);
  }
}
