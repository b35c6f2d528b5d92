/**
 * English texts that the paginator exposes to its template as `messages`; `as const` keeps them
 * readonly literals.
 */
export const PaginatorMessages = {
  BUTTON_FIRST_PAGE: 'First page',
  BUTTON_PREVIOUS_PAGE: 'Previous page',
  BUTTON_NEXT_PAGE: 'Next page',
  BUTTON_LAST_PAGE: 'Last page',
  SKIP: 'Skip the rows',
  PAGES: 'Pages',
  PAGE: 'Page',
  ROWS_PER_PAGE: 'Rows per page:',
  OF: 'of',
  RESULT: 'result',
  RESULTS: 'results',
} as const;
