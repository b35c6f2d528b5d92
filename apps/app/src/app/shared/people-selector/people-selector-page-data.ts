/** The caller's options. They are stored as JSON, so functions and dates don't survive a reload. */
export interface PeopleSelectorPageData {
  readonly title?: string;
  /** Passed to the form. The people in its `preSelection` are selected from the start. */
  readonly data?: object;
  readonly isReadOnly?: boolean;
  /** Shown above the results. */
  readonly customAlert?: string;
  readonly pagesBlacklist?: readonly string[];
  readonly defaultSort?:
    { readonly column: string; readonly direction: 'asc' | 'desc' } | undefined;
  readonly pages?: Readonly<Record<string, { readonly secondaryActionLabel: string }>>;
  /** The page to open when the selector closes. Defaults to the page beneath. */
  readonly navigationBehaviors?: { readonly originUrl: string };
  /** Keeps the outlet "o" open beneath the selector. */
  readonly dontCloseModal?: boolean;
}
