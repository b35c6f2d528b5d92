/** Returns undefined if the text isn't a URL. `URL.canParse` is missing on iOS 16. */
export function parseUrl(text: string, base?: string): URL | undefined {
  try {
    return new URL(text, base);
  } catch {
    return undefined;
  }
}
