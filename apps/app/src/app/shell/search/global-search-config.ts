import type { ValueOf } from '#domain/type/value-of.ts';

export const GlobalSearchConfig = {
  INPUT_LABEL: 'Search',
  CLOSE: 'Close search',
  NO_RESULTS_SUBTITLE: 'Try searching for something else',
  /** The parameter of the address that holds what is searched for. */
  QUERY: 'q',
  /** How long nothing more must be typed before it searches, in milliseconds. */
  DEBOUNCE: 400,
} as const;

/** What a page's `data.searchScope` can name: where the search that opens above it looks. */
export const GlobalSearchScope = {
  CONTENT: 'content',
  CONVERSATIONS: 'conversations',
  /** The scope of every page that has an `slSearchArea`. */
  AREA: 'area',
} as const;
export type GlobalSearchScope = ValueOf<typeof GlobalSearchScope>;

export interface GlobalSearchScopeConfig {
  /** Whether the scope has a route of its own for the results, or takes them from the page. */
  readonly type: 'component' | 'portal';
  readonly inputLabel: string;
  readonly description: string;
  readonly noResults?: { readonly title: string };
  /** The page that users must be able to open, or no page offers them this search. */
  readonly requiredPage?: string;
}

export const GLOBAL_SEARCH_SCOPES: Readonly<Record<GlobalSearchScope, GlobalSearchScopeConfig>> = {
  [GlobalSearchScope.CONTENT]: {
    type: 'component',
    inputLabel: 'Search sorla',
    description: 'Look for content throughout your sorla',
    noResults: { title: 'No content found' },
    requiredPage: 'home',
  },
  [GlobalSearchScope.AREA]: {
    type: 'portal',
    inputLabel: GlobalSearchConfig.INPUT_LABEL,
    description: 'Search this page',
  },
  [GlobalSearchScope.CONVERSATIONS]: {
    type: 'portal',
    inputLabel: 'Search conversations',
    description: 'Search your direct messages',
    noResults: { title: 'No conversations found' },
  },
};
