import uFuzzy from '@leeoniya/ufuzzy';
import type { FormSelectOption } from './form-select-option.ts';

const SETTINGS: uFuzzy.Options = {
  unicode: true,
  interSplit: String.raw`[^\p{L}\d']+`,
  intraSplit: String.raw`\p{Ll}\p{Lu}`,
  intraBound: String.raw`\p{L}\d|\d\p{L}|\p{Ll}\p{Lu}`,
  intraChars: String.raw`[\p{L}\d']`,
  intraContr: String.raw`'\p{L}{1,2}\b`,
  intraIns: 1,
};
const fuzzy = new uFuzzy(SETTINGS);
/** Finds words with one letter wrong, missing, added or swapped. */
const forgiving = new uFuzzy({
  ...SETTINGS,
  // eslint-disable-next-line @typescript-eslint/no-unsafe-enum-assignment -- the library's enumeration exists in its types only
  intraMode: 1,
  intraSub: 1,
  intraTrn: 1,
  intraDel: 1,
});

/** Finds options by label and keywords, best match first; accents and the order of words don't matter. */
export function optionFilter<O extends FormSelectOption>(
  options: readonly O[],
  { forgivesTypos = false } = {},
): (term: string) => readonly O[] {
  let texts: string[] | undefined;
  return term => {
    if (!term.trim()) return options;
    texts ??= uFuzzy.latinize(options.map(({ label, keywords = '' }) => `${label} ${keywords}`));
    const [matches, , order] = (forgivesTypos ? forgiving : fuzzy).search(
      texts,
      uFuzzy.latinize(term),
      1,
    );
    const indexes = order ? order.map(position => matches[position]!) : (matches ?? []);
    return indexes.map(index => options[index]!);
  };
}
