/** With a scheme or "www." anything is an address, else only what ends as most addresses do. */
const ADDRESS =
  /\b(?:https?:\/\/|www\.)[^\s<>]+|\b(?:[a-z\d-]+\.)+(?:com|org|net|edu|gov|io|us|ca|uk|au|de|eu|info|app|dev)\b(?:[/?#][^\s<>]*)?/gi;

interface WebAddress {
  readonly start: number;
  readonly end: number;
}

/** Where web addresses stand in a text. Those of mail and the stop that ends a sentence don't count. */
export function findWebAddresses(text: string): WebAddress[] {
  return [...text.matchAll(ADDRESS)]
    .filter(({ index }) => text[index - 1] !== '@')
    .map(match => {
      const address = match[0].replace(/[.,;:!?'")\]]+$/, '');
      return { start: match.index, end: match.index + address.length };
    });
}
