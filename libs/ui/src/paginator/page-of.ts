export interface PageEvent {
  readonly pageIndex: number;
  readonly pageSize: number;
}

/** Returns the rows of a page, or of the last page if that one doesn't exist any more. */
export function pageOf<T>(rows: readonly T[], { pageIndex, pageSize }: PageEvent): readonly T[] {
  const lastPage = Math.max(0, Math.ceil(rows.length / pageSize) - 1);
  const start = Math.min(pageIndex, lastPage) * pageSize;
  return rows.slice(start, start + pageSize);
}
