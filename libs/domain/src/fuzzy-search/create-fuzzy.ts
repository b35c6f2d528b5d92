import uFuzzy from '@leeoniya/ufuzzy';

/** Finds words in any alphabet. `forgivesTypos` allows one letter per word that is wrong, missing, added or swapped. */
export const createFuzzy = ({ forgivesTypos = false } = {}): uFuzzy =>
  new uFuzzy({
    unicode: true,
    interSplit: String.raw`[^\p{L}\d']+`,
    intraSplit: String.raw`\p{Ll}\p{Lu}`,
    intraBound: String.raw`\p{L}\d|\d\p{L}|\p{Ll}\p{Lu}`,
    intraChars: String.raw`[\p{L}\d']`,
    intraContr: String.raw`'\p{L}{1,2}\b`,
    intraIns: 1,
    // eslint-disable-next-line @typescript-eslint/no-unsafe-enum-assignment -- the library's enumeration exists in its types only
    intraMode: forgivesTypos ? 1 : 0,
  });
