/** Rows of a map in which several keys, mostly segments, share one value. */
export const sameFor = <Key, Value>(keys: readonly Key[], value: Value): [Key, Value][] =>
  keys.map((key) => [key, value]);
