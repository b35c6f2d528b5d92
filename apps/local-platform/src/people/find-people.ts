import { isMember } from '#domain/group/group-record.ts';
import type { GetPeopleForSelectorRequest } from '#generated/people_collection';
import { groups, hasGroupRight, rankOf } from '../groups/groups.ts';
import { actorOf } from '../roles/actor-of.ts';
import type { Person, School } from '../school.ts';
import { userLists } from '../user-lists/user-lists.ts';
import { matchesName } from '#domain/name-search/matches-name.ts';
import { visiblePeople } from './visible-people.ts';

type Filters = Partial<GetPeopleForSelectorRequest>;

/** Those people whom the caller may see and the filters let pass. An empty filter asks for nothing. */
export function findPeople(school: School, caller: Person, filters: Filters): Person[] {
  const {
    keywords = '',
    grades,
    roles,
    schools,
    lists,
    registered,
    includeArchived = false,
  } = filters;
  const text = plain(keywords);
  const members = lists?.length ? membersOf(school, lists) : undefined;
  const actor = filters.groups?.length ? actorOf(school, caller) : undefined;
  const inGroups = filters.groups?.flatMap(hash => {
    const group = groups(school).get(hash);
    return group && hasGroupRight(actor!, group, 'seeMembers') ? group : [];
  });
  const isInGroups = (person: Person) =>
    inGroups?.some(group => isMember({ rank: rankOf(group, person) }));
  const passes = (wanted: readonly string[] | undefined, value: string) =>
    !wanted?.length || wanted.includes(value);

  return visiblePeople(school, caller).filter(
    person =>
      (includeArchived || !person.isArchived) &&
      passes(grades, person.grade) &&
      passes(roles, person.role) &&
      (!schools?.length || person.parentGroup?.some(group => schools.includes(group))) &&
      (!filters.groups?.length || isInGroups(person)) &&
      (!members || members.has(person.hash)) &&
      (!registered || person.isRegistered === registered.value) &&
      isFoundBy(person, text),
  );
}

/** By name, by the start of the ID or of the e-mail address, or by the whole hash. */
export function isFoundBy(person: Person, text: string): boolean {
  const { email, studentId } = person;
  return (
    studentId.toLowerCase().startsWith(text) ||
    email.startsWith(text) ||
    isFoundByName(person, text)
  );
}

/** For callers who may not see IDs and addresses, and could otherwise guess them a character at a time. */
export const isFoundByName = (person: Person, text: string): boolean =>
  person.hash === text || matchesName(plain(`${person.firstName} ${person.lastName}`), text);

const { compare } = new Intl.Collator('en');

/** The order where none is asked for, and among those of whom one name is the same. */
export const byName = (a: Person, b: Person): number =>
  compare(a.lastName, b.lastName) || compare(a.firstName, b.firstName);

/** Texts are compared without accents and capitals. */
export const plain = (text: string): string =>
  text.trim().normalize('NFD').replace(/\p{M}/gu, '').toLowerCase();

function membersOf(school: School, lists: readonly number[]): Set<string> {
  const chosen = userLists(school).filter(({ id }) => lists.includes(id));
  return new Set(chosen.flatMap(({ memberHashes }) => memberHashes));
}
