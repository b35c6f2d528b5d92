/** The URL that the text stands for, if it is one. `URL.canParse` is missing on iOS 16. */
export function parseUrl(text: string, base?: string): URL | undefined {
  try {
    return new URL(text, base);
  } catch {
    return undefined;
  }
}
