import { toUnnamedPerson } from '../person-search/people-search.ts';
import type { FoundPerson } from '../source/people-search.ts';

type FilteredPerson = string | Partial<FoundPerson & { readonly personHash: string }>;

/** Features know people as records of either kind or, from an address, by their hashes alone. */
export function toPeople(value: unknown): FoundPerson[] {
  return ((value ?? []) as readonly FilteredPerson[]).flatMap(person => {
    const known = typeof person === 'string' ? { hash: person } : person;
    const hash = known.personHash ?? known.hash;
    if (!hash) return [];
    return { ...toUnnamedPerson(hash), ...known, hash };
  });
}
