import { plain } from './plain.ts';
import { isNameSuffix } from './split-name.ts';

export interface Name {
  readonly firstName: string;
  readonly lastName: string;
}

/** Returns the words of a name that matter. Accents, capitals and a "Jr." don't. */
const wordsOf = (text: string): string[] =>
  plain(text)
    .split(/[\s.,\p{Pd}]+/u)
    .filter(word => word && !isNameSuffix(word));

const partsOf = ({ firstName, lastName }: Name) => {
  const [first = '', ...middle] = wordsOf(firstName);
  return { first, middle, last: wordsOf(lastName) };
};

/**
 * Returns "ana garcia" and "ana lopez" for "Ana María | García López". Names that are the same have one
 * of these in common.
 */
export function nameKeys(name: Name): string[] {
  const { first, last } = partsOf(name);
  return first ? last.map(word => [first, word].sort().join(' ')) : [];
}

type Parts = ReturnType<typeof partsOf>;

const areTurned = (one: Parts, other: Parts): boolean =>
  one.last.includes(other.first) && other.last.includes(one.first);

/** Whether the two names are in each other's column. */
export const isTurned = (a: Name, b: Name): boolean => areTurned(partsOf(a), partsOf(b));

/** María José and María Elena may be sisters, but "María J." is María José. */
const haveOtherMiddle = ({ middle: some }: Parts, { middle: others }: Parts): boolean =>
  some.length > 0 &&
  others.length > 0 &&
  !some.some(one => others.some(other => one.startsWith(other) || other.startsWith(one)));

/** The last word of one has to be in the other, because Al-Sayed and Al-Khatib are two families. */
const haveSameLast = ({ last: some }: Parts, { last: others }: Parts): boolean =>
  others.includes(some.at(-1) ?? '') || some.includes(others.at(-1) ?? '');

/**
 * Returns which part of two names agrees. Middle names and one of two last names may be missing, as
 * in many lists. Brothers and sisters have the last name in common.
 */
export function compareNames(a: Name, b: Name): 'same' | 'first' | 'last' | 'none' {
  const [one, other] = [partsOf(a), partsOf(b)];
  const isFirst = !!one.first && one.first === other.first && !haveOtherMiddle(one, other);
  const isLast = haveSameLast(one, other);
  if ((isFirst && isLast) || areTurned(one, other)) return 'same';
  if (isFirst) return 'first';
  return isLast ? 'last' : 'none';
}

/** Whether a name contains all words of a text, as "Ana María | García López" contains "Ana". */
export function containsWords({ firstName, lastName }: Name, text: string): boolean {
  const words = wordsOf(`${firstName} ${lastName}`);
  return wordsOf(text).every(word => words.includes(word));
}

/**
 * Returns the words without accents, and their lengths with them, in the same order for "Ana López" and
 * "López Ana".
 */
const spellingOf = ({ firstName, lastName }: Name) =>
  `${firstName} ${lastName}`
    .split(' ')
    .map(word => [plain(word), word.normalize('NFD').length] as const)
    .sort();

/** Counts the parts of a name that have both capitals and small letters. */
const countProper = ({ firstName, lastName }: Name): number =>
  [firstName, lastName].filter(one => one !== one.toUpperCase() && one !== one.toLowerCase())
    .length;

/**
 * Whether a name may correct how another one is written: it has exactly the same words, with all accents,
 * and isn't in capitals instead.
 */
export function mayCorrect(name: Name, before: Name): boolean {
  const [words, wordsBefore] = [spellingOf(name), spellingOf(before)];
  return (
    words.length === wordsBefore.length &&
    wordsBefore.every(([word, length], at) => word === words[at]![0] && length <= words[at]![1]) &&
    countProper(name) >= countProper(before)
  );
}
