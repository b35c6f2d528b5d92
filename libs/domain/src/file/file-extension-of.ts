/** Returns the extension of a file name or path without its dot, or "" when there is none. */
export function fileExtensionOf(path: string): string {
  return /[^/]\.(\w+)$/.exec(path)?.[1] ?? '';
}
