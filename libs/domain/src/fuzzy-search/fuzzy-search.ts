import uFuzzy from '@leeoniya/ufuzzy';

/** Allows one typing error per word, in any alphabet. */
const fuzzy = new uFuzzy({
  // eslint-disable-next-line @typescript-eslint/no-unsafe-enum-assignment -- the enum exists only in the library's types
  intraMode: 1,
  unicode: true,
  interSplit: String.raw`[^\p{L}\d']+`,
  intraSplit: String.raw`\p{Ll}\p{Lu}`,
  intraBound: String.raw`\p{L}\d|\d\p{L}|\p{Ll}\p{Lu}`,
  intraChars: String.raw`[\p{L}\d']`,
  intraContr: String.raw`'\p{L}{1,2}\b`,
});
const WORDS_IN_ANY_ORDER = 3;

/** Finds items by their names, the best match first. */
export function fuzzySearch<T>(
  items: readonly T[],
  namesOf: (item: T) => string,
  text: string,
): T[] {
  const names = uFuzzy.latinize(items.map(namesOf));
  const [needle = ''] = uFuzzy.latinize([text]);
  const [found, info, order] = fuzzy.search(names, needle, WORDS_IN_ANY_ORDER);
  const indexes = info ? order.map(rank => info.idx[rank]!) : (found ?? []);
  return indexes.map(index => items[index]!);
}
