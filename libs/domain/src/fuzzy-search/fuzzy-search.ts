import uFuzzy from '@leeoniya/ufuzzy';
import { createFuzzy } from './create-fuzzy.ts';

const fuzzy = createFuzzy({ forgivesTypos: true });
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
