import { toUnnamedPerson } from '../person-search/people-search.ts';
import type { FoundPerson } from '../source/people-search.ts';

type FilteredPerson = string | Partial<FoundPerson & { readonly personHash: string }>;

/** Features store people as records of two kinds. From a URL, there are only their hashes. */
export function toPeople(value: unknown): FoundPerson[] {
  return ((value ?? []) as readonly FilteredPerson[]).flatMap(person => {
    const known = typeof person === 'string' ? { hash: person } : person;
    const hash = known.personHash ?? known.hash;
    if (!hash) return [];
    return { ...toUnnamedPerson(hash), ...known, hash };
  });
}
