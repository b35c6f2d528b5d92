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

const share = (some: readonly string[], others: readonly string[]): boolean =>
  some.some(one => others.includes(one));

const partsOf = ({ firstName, lastName }: Name) => ({
  first: wordsOf(firstName)[0] ?? '',
  last: wordsOf(lastName),
});

const keysOf = ({ first, last }: ReturnType<typeof partsOf>): string[] =>
  first ? last.map(word => [first, word].sort().join(' ')) : [];

/**
 * Returns "ana garcia" and "ana lopez" for "Ana María | García López". Two names are the same if they
 * have one of these in common. So middle names don't count, nor which of the two columns comes first.
 */
export const nameKeys = (name: Name): string[] => keysOf(partsOf(name));

/** Returns which part of two names agrees. Brothers and sisters have the last name in common. */
export function compareNames(a: Name, b: Name): 'same' | 'first' | 'last' | 'none' {
  const [one, other] = [partsOf(a), partsOf(b)];
  if (share(keysOf(one), keysOf(other))) return 'same';
  if (one.first && one.first === other.first) return 'first';
  return share(one.last, other.last) ? 'last' : 'none';
}

/** Whether a name contains all words of a text, as "Ana María | García López" contains "Ana". */
export function containsWords({ firstName, lastName }: Name, text: string): boolean {
  const words = wordsOf(`${firstName} ${lastName}`);
  return wordsOf(text).every(word => words.includes(word));
}
