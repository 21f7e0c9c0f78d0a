/** Ids come as numbers or as texts. */
export const isSameId = (one: unknown, other: unknown): boolean => String(one) === String(other);
