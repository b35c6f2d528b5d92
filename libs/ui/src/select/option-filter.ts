import uFuzzy from '@leeoniya/ufuzzy';
import { createFuzzy } from '#domain/fuzzy-search/create-fuzzy.ts';
import type { FormSelectOption } from './form-select-option.ts';

const fuzzy = createFuzzy();
const forgiving = createFuzzy({ forgivesTypos: true });

/** From so many options on, a list offers a search. */
export const SEARCH_FROM = 8;
/** How many matches are ranked thoroughly. Ranking a thousand long texts would block the typing. */
const RANKED = 100;

/** Finds options by label and keywords, best match first; accents and the order of words don't matter. */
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

/** Puts the texts that start with the term first. */
function startingWith(term: string, texts: readonly string[], matches: readonly number[]) {
  const start = term.trim().toLowerCase();
  const isFirst = (index: number) => texts[index]!.toLowerCase().startsWith(start);
  return [...matches.filter(isFirst), ...matches.filter(index => !isFirst(index))];
}
