import type { PageEvent } from '#ui/paginator/page-of.ts';

export const PAGE_SIZES = [50, 100, 200] as const;
export const FIRST_PAGE: PageEvent = { pageIndex: 0, pageSize: PAGE_SIZES[0] };
