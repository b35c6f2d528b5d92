const ITEMS_AT_ONCE = 200;

/** A long list part by part, for work in steps that costs less for many items than one by one. */
export function* inParts<T>(items: readonly T[]): Generator<readonly T[]> {
  for (let start = 0; start < items.length; start += ITEMS_AT_ONCE) {
    yield items.slice(start, start + ITEMS_AT_ONCE);
  }
}
