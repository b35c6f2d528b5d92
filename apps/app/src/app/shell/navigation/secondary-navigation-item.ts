/** A way to a page. */
export interface SecondaryNavigationItem {
  /** From the root, without a slash in front. */
  readonly path: string;
  readonly title: string;
  /** Says more than the title. */
  readonly description?: string | undefined;
  readonly isBeta?: boolean | undefined;
  /** Pages below this one, offered in a menu in its place. */
  readonly children?: readonly SecondaryNavigationItem[];
  /** The page is active only itself, not with what lies below its path. */
  readonly exactPathMatching?: boolean;
}

export interface Breadcrumb {
  readonly title: string;
  /** From the root, without a slash in front. */
  readonly path: string;
}
