/** Encodes a path for a URL, since the names of files may contain "?", "#" or "%". */
export const encodePath = (path: string): string =>
  path.split('/').map(encodeURIComponent).join('/');
