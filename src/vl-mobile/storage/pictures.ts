import { createStore, delMany, get, keys, set, type UseStore } from "idb-keyval";

/** Begins a picture's name, which stands for it in the saved state, and after a restart in the store too. */
const mark = "data:stored,";

export interface Picture {
  name: string;
  /** The data URL; the name, where that is all there is. */
  data: string;
}

/** Those that this run has saved, by their data. */
const known = new Map<string, Picture>();

/** Whether a photo holds only the name of its picture. */
export const isPictureName = (data: string) => data.startsWith(mark);

export function pictureOf(data: string): Picture {
  if (isPictureName(data)) return { name: data, data };
  const picture = known.get(data) ?? { name: `${mark}${Date.now()}-${Math.random()}`, data };
  known.set(data, picture);
  return picture;
}

interface Photo {
  src?: unknown;
  path?: unknown;
  uploaded?: boolean;
}

/** The picture of a photo in a record or a queue. Drawings, like signatures, are part of their report. */
export function photoData({ src, path }: Photo): string | undefined {
  const data = src ?? path;
  return typeof data === "string" && data.startsWith("data:") ? data : undefined;
}

/** What has been searched and holds no photo. Nobody writes into it, so the next save need not search it again. */
const photoless = new WeakSet<object>();

/** Down to the appointments: to remember each part of theirs would take longer than to search the few that change. */
const rememberedDepth = 3;

/** The value with other data in its photos. What holds none is not copied. */
export function exchangePhotos<Value>(
  value: Value,
  exchange: (data: string, photo: Photo) => string,
  depth = 0,
): Value {
  if (typeof value !== "object" || value === null || photoless.has(value)) return value;
  const data = photoData(value);
  if (data) return { ...value, ["src" in value ? "src" : "path"]: exchange(data, value) };
  let result = value;
  for (const key in value) {
    const part = exchangePhotos(value[key], exchange, depth + 1);
    if (part === value[key]) continue;
    if (result === value) result = (Array.isArray(value) ? [...value] : { ...value }) as typeof value;
    result[key] = part;
  }
  if (result === value && depth <= rememberedDepth) photoless.add(value);
  return result;
}

let database: UseStore | undefined;

/** The database may be missing, refuse any call, or not answer at all. */
async function ask<Answer>(call: (database: UseStore) => Promise<Answer>): Promise<Answer> {
  database ??= createStore("pictures", "pictures");
  return call(database);
}

/** Milliseconds after which the database counts as silent. */
const patience = 10_000;

/** The answer of the database, or nothing when it is silent. */
const inTime = <Answer>(answer: Promise<Answer>): Promise<Answer | undefined> =>
  Promise.race([answer, new Promise<undefined>((resolve) => setTimeout(resolve, patience))]);

/**
 * The data of a photo's picture, which stays in the database after a restart until it is needed: null when it is gone,
 * nothing while it can't be read.
 */
export async function readPicture(data: string): Promise<string | null | undefined> {
  if (!isPictureName(data)) return data;
  const reading = ask((database) => get<string>(data, database)).then(
    (found) => found ?? null,
    () => undefined,
  );
  return inTime(reading);
}

/**
 * The names that the store has from the saved state. Their pictures stay until the next start: a lead's photo that has
 * arrived is saved no more, and shown still.
 */
const restored = new Set<string>();

export function restoredName(name: string): string {
  restored.add(name);
  return name;
}

/** The other names in the database, as far as this run knows. */
const stored = new Set<string>();
/** Those that the database has not answered for in time. It may still take them. */
const unanswered = new Set<string>();
let isListed = false;
let isStoring = false;
let isRefused = false;

/** Whether the database has refused the last picture, so that only the saved state can hold it. */
export const isDatabaseRefusing = () => isRefused;

/** Whether the picture is still to be brought into the database. */
export const isUnstored = ({ name, data }: Picture) => !isPictureName(data) && !stored.has(name);

/** Whether the database has the picture or may still take it, so that its name is enough in the saved state. */
export const isNameEnough = (picture: Picture) =>
  [restored, stored, unanswered].some((names) => names.has(picture.name)) || (isUnstored(picture) && !isRefused);

/** Whether the database takes the picture; nothing while it is silent. */
async function store({ name, data }: Picture): Promise<boolean | undefined> {
  const writing = ask((database) => set(name, data, database)).then(
    () => {
      stored.add(name);
      return true;
    },
    () => false,
  );
  const isTaken = await inTime(writing);
  if (isTaken === undefined) {
    unanswered.add(name);
    writing.then(() => unanswered.delete(name));
  }
  return isTaken;
}

/** Removes one stored picture that is not needed, and tells whether there was any. */
async function makeRoom(needed: ReadonlySet<string>): Promise<boolean> {
  const name = [...restored, ...stored].find((name) => !needed.has(name));
  if (!name) return false;
  const removal = ask((database) => delMany([name], database)).then(
    () => restored.delete(name) || stored.delete(name),
    () => false,
  );
  return (await inTime(removal)) ?? false;
}

/**
 * Brings pictures into the database, one after the other, and tells whether that changes what must be saved. When it is
 * full, the needed ones take the place of the others.
 */
export async function storePictures(pictures: readonly Picture[], needed: ReadonlySet<string>): Promise<boolean> {
  if (isStoring) return false;
  isStoring = true;
  const wasRefused = isRefused;
  let isNews = false;
  for (const picture of pictures) {
    if (unanswered.has(picture.name)) continue;
    let isTaken = await store(picture);
    while (isTaken === false && needed.has(picture.name) && (await makeRoom(needed))) {
      isNews = true;
      isTaken = await store(picture);
    }
    isRefused = isTaken === false;
    if (isRefused) break;
    isNews = true;
  }
  isStoring = false;
  return isNews || isRefused !== wasRefused;
}

/** Removes every picture but those that the saved state names. */
export function removeOthers(named: ReadonlyMap<string, Picture>): void {
  for (const { name, data } of known.values()) if (!named.has(name)) known.delete(data);
  const needless = [...stored].filter((name) => !named.has(name));
  for (const name of needless) stored.delete(name);
  if (needless.length) ask((database) => delMany(needless, database)).catch(() => {});
  if (isListed) return;
  isListed = true;
  // What an earlier run has left: the next save removes what it does not name.
  ask((database) => keys<string>(database)).then(
    (names) => {
      for (const name of names) if (!restored.has(name)) stored.add(name);
    },
    () => {},
  );
}
