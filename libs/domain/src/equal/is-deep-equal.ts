const isPlain = (value: unknown): value is Record<string, unknown> =>
  Array.isArray(value) ||
  // Messages keep the fields that only a newer backend knows as bytes.
  value instanceof Uint8Array ||
  (value instanceof Object && value.constructor === Object);

/** Compares arrays, bytes, plain objects and dates by content, and anything else by identity. */
export function isDeepEqual(a: unknown, b: unknown): boolean {
  if (Object.is(a, b)) return true;
  if (a instanceof Date && b instanceof Date) return Object.is(a.getTime(), b.getTime());
  if (!isPlain(a) || !isPlain(b) || Array.isArray(a) !== Array.isArray(b)) return false;
  return Object.keys({ ...a, ...b }).every(key => isDeepEqual(a[key], b[key]));
}
