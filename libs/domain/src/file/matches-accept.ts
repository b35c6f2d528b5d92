export const IMAGE_UPLOAD_ACCEPT = 'image/*';

/** Checks a file against the `accept` filter of a file input. An empty filter accepts every file. */
export function matchesAccept(
  { name, type }: { readonly name: string; readonly type: string },
  accept: string,
): boolean {
  const patterns = accept.toLowerCase().match(/[^\s,]+/g) ?? ['*/*'];
  const mediaType = type.toLowerCase().replace(/\s*;.*/, '');
  return patterns.some(pattern => {
    if (pattern.startsWith('.')) return name.toLowerCase().endsWith(pattern);
    if (pattern === '*/*') return true;
    if (pattern.endsWith('/*')) return mediaType.startsWith(pattern.slice(0, -1));
    return mediaType === pattern;
  });
}
