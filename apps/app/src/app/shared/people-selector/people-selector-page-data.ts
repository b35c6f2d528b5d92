/** What whoever opens the selector tells it. What JSON can hold of it outlives a reload. */
export interface PeopleSelectorPageData {
  readonly title?: string;
  /** For the form. The people of its `preSelection` are selected from the start. */
  readonly data?: object;
  readonly isReadOnly?: boolean;
  /** Stands above the results. */
  readonly customAlert?: string;
  readonly pagesBlacklist?: readonly string[];
  readonly defaultSort?:
    { readonly column: string; readonly direction: 'asc' | 'desc' } | undefined;
  readonly pages?: Readonly<Record<string, { readonly secondaryActionLabel: string }>>;
  /** Where closing leads; without it, to the page beneath. */
  readonly navigationBehaviors?: { readonly originUrl: string };
  /** What the outlet "o" shows stays open beneath the selector. */
  readonly dontCloseModal?: boolean;
}
