import type { ValueOf } from '#domain/type';

export const GlobalSearchConfig = {
  INPUT_LABEL: 'Search',
  CLOSE: 'Close search',
  /** The parameter of the address that holds what is searched for. */
  QUERY: 'q',
  /** How long nothing more must be typed before it searches, in milliseconds. */
  DEBOUNCE: 400,
} as const;

/** What a page's `data.searchScope` can name: where the search that opens above it looks. */
export const GlobalSearchScope = { CONVERSATIONS: 'conversations' } as const;
export type GlobalSearchScope = ValueOf<typeof GlobalSearchScope>;

export interface GlobalSearchScopeConfig {
  readonly inputLabel: string;
  readonly description: string;
  readonly noResults?: { readonly title: string };
}

export const GLOBAL_SEARCH_SCOPES: Readonly<Record<GlobalSearchScope, GlobalSearchScopeConfig>> = {
  [GlobalSearchScope.CONVERSATIONS]: {
    inputLabel: 'Search conversations',
    description: 'Search your direct messages',
    noResults: { title: 'No conversations found' },
  },
};
