/** A link to a page. */
export interface SecondaryNavigationItem {
  /** The path from the root, without a leading slash. */
  readonly path: string;
  readonly title: string;
  /** A longer description than the title. */
  readonly description?: string | undefined;
  readonly isBeta?: boolean | undefined;
  /** Pages below this one. They are offered in a menu, which replaces the link. */
  readonly children?: readonly SecondaryNavigationItem[];
  /** Marks the link as active only for this exact path, not for paths below it. */
  readonly exactPathMatching?: boolean;
}

export interface Breadcrumb {
  readonly title: string;
  /** The path from the root, without a leading slash. */
  readonly path: string;
}
