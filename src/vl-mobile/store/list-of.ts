/** A list of a reply, which the server may leave out when it is empty, and whose lone entry may stand without it. */
export const listOf = <Entry>(value: readonly Entry[] | Entry | null | undefined): readonly Entry[] =>
  Array.isArray(value) ? value : value === undefined || value === null ? [] : [value as Entry];
