const LIMIT = 8;

/** Returns the pages that have a button, and whether pages before or after them are left out. */
export function pageButtons(totalPages: number, pageIndex: number) {
  const isLong = totalPages > LIMIT;
  let [first, count] = [0, Math.min(totalPages, LIMIT)];
  if (isLong && pageIndex > totalPages - LIMIT && pageIndex >= LIMIT)
    [first, count] = [totalPages - LIMIT + 1, LIMIT - 1];
  else if (isLong && pageIndex >= LIMIT) [first, count] = [pageIndex - 2, 5];
  return {
    pages: Array.from({ length: count }, (_, index) => first + index),
    starting: isLong && pageIndex >= LIMIT,
    ending: isLong && pageIndex < totalPages - LIMIT + 1,
  };
}
