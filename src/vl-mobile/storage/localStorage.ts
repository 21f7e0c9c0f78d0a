const key = "state";

const dataUrls = /"data:[^"\\]*"/g;

/** Stands in the saved text for a data URL that came before; its place among the data URLs follows. */
const repeated = '"data:repeated,';

/**
 * A photo that waits stands in its queue and with what it belongs to, and an appointment's slots share their
 * signatures: the text holds each once.
 */
function withoutRepeats(text: string): string {
  const places = new Map<string, number>();
  return text.replace(dataUrls, (url) => {
    const place = places.get(url);
    if (place === undefined) places.set(url, places.size);
    return place === undefined ? url : `${repeated}${place}"`;
  });
}

function withRepeats(text: string): string {
  const urls: string[] = [];
  return text.replace(dataUrls, (url) => {
    if (url.startsWith(repeated)) return urls[Number(url.slice(repeated.length, -1))] ?? url;
    urls.push(url);
    return url;
  });
}

/** The document that an earlier run saved, or nothing when there is none that can be read. */
export function loadState(): Record<string, unknown> | undefined {
  try {
    const document: unknown = JSON.parse(withRepeats(localStorage.getItem(key) ?? "null"));
    return typeof document === "object" && document !== null ? (document as Record<string, unknown>) : undefined;
  } catch {
    return undefined;
  }
}

export function dropState(): void {
  try {
    localStorage.removeItem(key);
  } catch {
    // A storage that refuses holds no document either.
  }
}

const holderKey = "state-holder";

/** Names this tab, in a text of the same length as any other tab's: a full storage takes it in that one's place. */
const tab = Math.random().toFixed(16);

/** Whether another tab of the page has started since: what this one holds must reach neither phone nor server. */
export function isStateReplaced(): boolean {
  try {
    return (localStorage.getItem(holderKey) ?? tab) !== tab;
  } catch {
    return false;
  }
}

/** Takes the saved state over from the tab that held it, which starts anew at its next touch. */
export function claimState(): void {
  try {
    localStorage.setItem(holderKey, tab);
  } catch {
    // Then no tab counts as replaced.
  }
  const startAnew = (event: Event) => {
    if (!isStateReplaced()) return;
    event.preventDefault();
    event.stopImmediatePropagation();
    location.reload();
  };
  for (const touch of ["pointerdown", "click", "keydown"]) window.addEventListener(touch, startAnew, true);
}

interface Picture {
  /** The data URL, which is also how the lists that hold a picture know it. */
  data: string;
  received: boolean;
}

const pictureOf = (entry: unknown): string | undefined => {
  const { src, path, photo } = (entry ?? {}) as { src?: unknown; path?: unknown; photo?: { path?: unknown } };
  const data = src ?? path ?? photo?.path;
  return typeof data === "string" && data.startsWith("data:") ? data : undefined;
};

/** The pictures of a document in the order in which they may be left out: what the server has, then the newest. */
function spendablePictures(document: unknown): Picture[] {
  const found = new Map<string, Picture>();
  const visit = (value: unknown) => {
    if (typeof value !== "object" || value === null) return;
    const data = pictureOf(value);
    if (data) {
      const received = (value as { uploaded?: boolean }).uploaded === true;
      found.set(data, { data, received: received || found.get(data)?.received === true });
    }
    for (const part of Object.values(value)) visit(part);
  };
  visit(document);
  const pictures = [...found.values()];
  return [...pictures.filter(({ received }) => received), ...pictures.filter(({ received }) => !received).reverse()];
}

function textWithout(document: unknown, leftOut: readonly Picture[]): string {
  if (!leftOut.length) return withoutRepeats(JSON.stringify(document));
  const pictures = new Set(leftOut.map(({ data }) => data));
  const text = JSON.stringify(document, (_, value) =>
    Array.isArray(value) ? value.filter((entry) => !pictures.has(pictureOf(entry) ?? "")) : value,
  );
  return withoutRepeats(text);
}

function write(text: string): boolean {
  try {
    localStorage.setItem(key, text);
    return true;
  } catch {
    return false;
  }
}

/** The fewest characters of pictures that were too many. To find that out anew would hold up every save for seconds. */
let tooMany = Number.POSITIVE_INFINITY;

/**
 * Saves the document. Local storage holds about five megabytes: when it refuses the whole, as few pictures as needed
 * are left out, and everything else is always saved. Gives the number of pictures left out, or nothing when even the
 * smallest form was refused.
 */
export function saveState(document: object): number | undefined {
  const isLimitKnown = tooMany < Number.POSITIVE_INFINITY;
  // Most documents fit whole, and looking for their pictures takes half as long as writing their text.
  if (!isLimitKnown && write(textWithout(document, []))) return 0;
  const pictures = spendablePictures(document);
  if (!isLimitKnown && !pictures.length) return undefined;
  const sizeWithout = (count: number) => pictures.slice(count).reduce((sum, { data }) => sum + data.length, 0);
  const fits = (count: number) => {
    const isSaved = write(textWithout(document, pictures.slice(0, count)));
    if (!isSaved) tooMany = sizeWithout(count);
    return isSaved;
  };

  if (!isLimitKnown) tooMany = sizeWithout(0);
  let tooFew = 0;
  while (tooFew < pictures.length && sizeWithout(tooFew) >= tooMany) tooFew++;
  if (fits(tooFew)) return tooFew;
  let enough = pictures.length;
  if (tooFew === enough || !fits(enough)) {
    // It is not the pictures that the storage refuses.
    tooMany = Number.POSITIVE_INFINITY;
    return undefined;
  }
  while (enough - tooFew > 1) {
    const middle = Math.floor((tooFew + enough) / 2);
    if (fits(middle)) enough = middle;
    else tooFew = middle;
  }
  return enough;
}

interface Throttled {
  (): void;
  /** Runs at once what still waits for the end of the period. */
  flush(): void;
}

/**
 * Runs the function at most once a period: at the first call, and at the end when more calls came. With `restsFirst`
 * the first period begins at once, and its calls wait for its end.
 */
export function throttle(run: () => void, milliseconds: number, restsFirst = false): Throttled {
  let timer: ReturnType<typeof setTimeout> | undefined;
  let waiting = false;
  const rest = () => {
    timer = setTimeout(() => {
      timer = undefined;
      if (waiting) start();
    }, milliseconds);
  };
  const start = () => {
    waiting = false;
    run();
    // After the run: a save of many photos takes long, and the worker must get a turn in between.
    rest();
  };
  if (restsFirst) rest();
  return Object.assign(
    () => {
      if (timer === undefined) start();
      else waiting = true;
    },
    {
      flush() {
        if (!waiting) return;
        clearTimeout(timer);
        start();
      },
    },
  );
}
