/** With a scheme or "www." any text is an address. Otherwise only common endings count. */
const ADDRESS =
  /\b(?:https?:\/\/|www\.)[^\s<>]+|\b(?:[a-z\d-]+\.)+(?:com|org|net|edu|gov|io|us|ca|uk|au|de|eu|info|app|dev)\b(?:[/?#][^\s<>]*)?/gi;

interface WebAddress {
  readonly start: number;
  readonly end: number;
}

/**
 * Finds the web addresses in a text. Mail addresses, and a full stop at the end of a sentence,
 * don't belong to them.
 */
export function findWebAddresses(text: string): WebAddress[] {
  return [...text.matchAll(ADDRESS)]
    .filter(({ index }) => text[index - 1] !== '@')
    .map(match => {
      const address = match[0].replace(/[.,;:!?'")\]]+$/, '');
      return { start: match.index, end: match.index + address.length };
    });
}
