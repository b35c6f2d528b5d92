import type { ValueOf } from '#domain/type/value-of.ts';

export const GlobalSearchConfig = {
  INPUT_LABEL: 'Search',
  CLOSE: 'Close search',
  NO_RESULTS_SUBTITLE: 'Try searching for something else',
  /** The query parameter with the search text. */
  QUERY: 'q',
  /** How long typing has to pause before the search starts, in milliseconds. */
  DEBOUNCE: 400,
} as const;

/** The values of a page's `data.searchScope`, which say where the header's search looks. */
export const GlobalSearchScope = {
  CONTENT: 'content',
  CONVERSATIONS: 'conversations',
  /** The scope of every page that contains an `slSearchArea`. */
  AREA: 'area',
} as const;
export type GlobalSearchScope = ValueOf<typeof GlobalSearchScope>;

export interface GlobalSearchScopeConfig {
  /** Whether the scope has its own route for the results or takes them from the page. */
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
