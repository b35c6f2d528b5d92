/** Returns undefined if the text isn't a URL. `URL.parse` is missing before iOS 18. */
export function parseUrl(text: string, base?: string): URL | undefined {
  try {
    return new URL(text, base);
  } catch {
    return undefined;
  }
}
