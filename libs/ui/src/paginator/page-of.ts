export interface PageEvent {
  readonly pageIndex: number;
  readonly pageSize: number;
}

/** The rows of a page; of the last one where the page is gone. */
export function pageOf<T>(rows: readonly T[], { pageIndex, pageSize }: PageEvent): readonly T[] {
  const lastPage = Math.max(0, Math.ceil(rows.length / pageSize) - 1);
  const start = Math.min(pageIndex, lastPage) * pageSize;
  return rows.slice(start, start + pageSize);
}
