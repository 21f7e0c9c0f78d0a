import {
  exchangePhotos,
  isDatabaseRefusing,
  isNameEnough,
  isUnstored,
  type Picture,
  photoData,
  pictureOf,
  removeOthers,
  restoredName,
  storePictures,
} from "./pictures";

const key = "state";

/** How an earlier version wrote a data URL that came before; its place among the data URLs follows. */
const repeated = '"data:repeated,';

function withRepeats(text: string): string {
  if (!text.includes(repeated)) return text;
  const urls: string[] = [];
  return text.replace(/"data:[^"\\]*"/g, (url) => {
    if (url.startsWith(repeated)) return urls[Number(url.slice(repeated.length, -1))] ?? url;
    urls.push(url);
    return url;
  });
}

/** What is saved beside the state: its pictures by their names, and null for those that the database holds. */
type SavedPictures = Record<string, string | null>;

/** Takes the photos with these names out of their lists when a document becomes text. */
const without = (names: ReadonlySet<string | undefined>) => (_key: string, value: unknown) =>
  Array.isArray(value) ? value.filter((entry) => !names.has(photoData(entry?.photo ?? entry ?? {}))) : value;

/** The document that an earlier run saved, or nothing when there is none that can be read. */
export function loadState(): Record<string, unknown> | undefined {
  try {
    const saved: unknown = JSON.parse(withRepeats(localStorage.getItem(key) ?? "null"));
    if (typeof saved !== "object" || saved === null) return undefined;
    const { pictures = {}, ...document } = saved as { pictures?: SavedPictures };
    return exchangePhotos(document, (name) => pictures[name] ?? restoredName(name));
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

function write(text: string): boolean {
  try {
    localStorage.setItem(key, text);
    return true;
  } catch {
    return false;
  }
}

const sizeOf = (pictures: readonly Picture[]) => pictures.reduce((size, { data }) => size + data.length, 0);

/** The characters of pictures that fit beside all else. To find that out anew would hold up every save for seconds. */
let room = 5_000_000;

/**
 * Saves the document. It names its pictures, and holds those that are not in the database yet as far as there is room;
 * everything else is always saved. `saveAgain` hears when the database has taken some. Gives the number of pictures that
 * are kept in memory only, or nothing when even the smallest form was refused.
 */
export function saveState(document: object, saveAgain = () => {}): number | undefined {
  const pictures = new Map<string, Picture>();
  /** The names of those with a photo that the server lacks, also in the queue of another worker. */
  const needed = new Set<string>();
  const named = exchangePhotos(document, (data, { uploaded }) => {
    const picture = pictureOf(data);
    pictures.set(picture.name, picture);
    if (!uploaded) needed.add(picture.name);
    return picture.name;
  });
  // In the order in which they give way: what the server has, then the newest.
  const unstored = [...pictures.values()]
    .filter(isUnstored)
    .reverse()
    .sort((one, other) => Number(needed.has(one.name)) - Number(needed.has(other.name)));

  if (unstored.length) storePictures([...unstored].reverse(), needed).then((isNews) => isNews && saveAgain());

  const textWith = (held: readonly Picture[]) => {
    const saved: SavedPictures = {};
    const lost = new Set<string | undefined>();
    for (const picture of pictures.values()) {
      if (held.includes(picture)) saved[picture.name] = picture.data;
      // A sent photo whose picture is gone still tells the worker that it was sent.
      else if (isNameEnough(picture) || !needed.has(picture.name)) saved[picture.name] = null;
      else lost.add(picture.name);
    }
    return JSON.stringify({ ...named, pictures: saved }, lost.size ? without(lost) : undefined);
  };

  let limit = room;
  let held = unstored;
  const makeRoom = () => {
    while (sizeOf(held) > limit) held = held.slice(1);
  };
  makeRoom();
  while (!write(textWith(held))) {
    if (!held.length) return undefined;
    limit = sizeOf(held) - 1;
    makeRoom();
  }
  room = limit;
  if (!isStateReplaced()) removeOthers(pictures);
  return isDatabaseRefusing() ? unstored.length - held.length : 0;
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
