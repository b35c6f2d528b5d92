const ITEMS_AT_ONCE = 200;

/** Splits a long list into parts, for work in steps that is cheaper on many items at once. */
export function* inParts<T>(items: readonly T[]): Generator<readonly T[]> {
  for (let start = 0; start < items.length; start += ITEMS_AT_ONCE) {
    yield items.slice(start, start + ITEMS_AT_ONCE);
  }
}
