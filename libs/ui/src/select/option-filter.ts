import uFuzzy from '@leeoniya/ufuzzy';
import { createFuzzy } from '#domain/fuzzy-search/create-fuzzy.ts';
import type { FormSelectOption } from './form-select-option.ts';

const fuzzy = createFuzzy();
const forgiving = createFuzzy({ forgivesTypos: true });

/** Lists with at least this many options have a search. */
export const SEARCH_FROM = 8;
/**
 * The number of matches that are ranked precisely. Ranking a thousand long texts would block
 * typing.
 */
const RANKED = 100;

/**
 * Finds options by label and keywords, the best match first. It ignores accents and the order of
 * words.
 */
export function optionFilter<O extends FormSelectOption>(
  options: readonly O[],
  { forgivesTypos = false } = {},
): (term: string) => readonly O[] {
  let texts: string[] | undefined;
  return term => {
    if (!term.trim()) return options;
    texts ??= uFuzzy.latinize(options.map(({ label, keywords = '' }) => `${label} ${keywords}`));
    const needle = uFuzzy.latinize(term);
    const [matches, , order] = (forgivesTypos ? forgiving : fuzzy).search(texts, needle, 1, RANKED);
    if (!matches) return [];
    const indexes = order
      ? order.map(position => matches[position]!)
      : startingWith(needle, texts, matches);
    return indexes.map(index => options[index]!);
  };
}

/** Puts texts that start with the search term first. */
function startingWith(term: string, texts: readonly string[], matches: readonly number[]) {
  const start = term.trim().toLowerCase();
  const isFirst = (index: number) => texts[index]!.toLowerCase().startsWith(start);
  return [...matches.filter(isFirst), ...matches.filter(index => !isFirst(index))];
}
