/**
 * Supplies the texts and the picture of each error page. The keys of `ErrorPages` are compared
 * with the route's `path` as they stand, so renaming a route means renaming its key. Looking up a
 * path without an entry gives undefined, which the reader has to handle.
 */
interface ErrorPage {
  readonly title: string;
  readonly quote: string;
  /**
   * Shown right below the quote and plays on its words, so change the two together.
   */
  readonly description: string;
  readonly image: string;
}

/** The error pages, by the paths of their routes. */
export const ErrorPages: Readonly<Record<string, ErrorPage>> = {
  'access-denied': {
    title: 'Access denied',
    quote: '“Once we accept our limits, we go beyond them.”',
    description: 'Too bad you’ll have to accept that your limit is not having access to this page.',
    image: 'assets/error/403-access-denied.svg',
  },
  'not-found': {
    title: 'Page not found',
    quote: '“If you can’t explain it simply, you don’t understand it well enough.”',
    description: 'Similarly, we can’t explain why this page cannot be found.',
    image: 'assets/error/404-page-not-found.svg',
  },
  'server-error': {
    title: 'Server error',
    quote: '“Imagination is more important than knowledge.”',
    description: 'So, imagine this page is working while we fix our server error.',
    image: 'assets/error/500-server-error.svg',
  },
};
