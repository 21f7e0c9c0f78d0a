/** A list as a reply holds it: a lone entry may stand in its place. Where it may be missing, the field is optional. */
export type ReplyList<Entry> = Entry[] | Entry;

/** The entries of a list of a reply, whatever stands in its place. */
export const listOf = <Entry>(value: readonly Entry[] | Entry | null | undefined): readonly Entry[] =>
  Array.isArray(value) ? value : value === undefined || value === null ? [] : [value as Entry];
