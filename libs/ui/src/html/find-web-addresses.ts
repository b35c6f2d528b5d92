/**
 * With a scheme or "www." any text is an address. Otherwise only common endings count. The group
 * matches if this is the beginning of a mail address.
 */
const ADDRESS =
  /\b(?:https?:\/\/|www\.)[^\s<>]+|\b(?:[a-z\d-]+\.)+(?:com|org|net|edu|gov|io|us|ca|uk|au|de|eu|info|app|dev)\b(?:[/?#][^\s<>]*|([\w.+-]*@))?/gi;

interface WebAddress {
  readonly start: number;
  readonly end: number;
}

/**
 * Finds the web addresses in a text. Mail addresses, and the punctuation of the sentence around an
 * address, don't belong to them.
 */
export function findWebAddresses(text: string): WebAddress[] {
  return [...text.matchAll(ADDRESS)]
    .filter(({ index, 1: isMail }) => !isMail && text[index - 1] !== '@')
    .map(({ index, 0: address }) => ({ start: index, end: index + lengthOf(address) }));
}

/** Leaves out final punctuation, and closing brackets that are opened before the address. */
function lengthOf(address: string): number {
  const open = { ')': 0, ']': 0 };
  let length = 0;
  for (const [index, character] of address.split('').entries()) {
    if (character === '(') open[')']++;
    if (character === '[') open[']']++;
    if (character === ')' || character === ']') {
      if (!open[character]) continue;
      open[character]--;
    } else if (/[.,;:!?'"]/.test(character)) continue;
    length = index + 1;
  }
  return length;
}
