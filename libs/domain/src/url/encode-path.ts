/** A path as part of an address: the name of a file may hold "?", "#" or "%". */
export const encodePath = (path: string): string =>
  path.split('/').map(encodeURIComponent).join('/');
