const toWords = (text: string) => text.split(/[\s,\p{Pd}]+/u);

/**
 * Whether every word of the search starts a word of the name, in any order: "abbott, eli" finds "eli
 * abbott", and "sayed" finds "noor al-sayed".
 */
export function matchesName(name: string, search: string): boolean {
  const words = toWords(name);
  return toWords(search).every(wanted => words.some(word => word.startsWith(wanted)));
}
