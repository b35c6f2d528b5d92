import { isMember } from '#domain/group';
import type { GetPeopleForSelectorRequest } from '#generated/people_collection';
import { groups, rankOf } from '../groups/groups.ts';
import type { Person, School } from '../school.ts';
import { userLists } from '../user-lists/user-lists.ts';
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
  const inGroups = filters.groups?.flatMap(hash => groups(school).get(hash) ?? []);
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

/** By the start of any name, of the ID or of the e-mail address, or by the whole hash. */
export function isFoundBy(person: Person, text: string): boolean {
  const { hash, email, studentId } = person;
  const name = plain(`${person.firstName} ${person.lastName}`);
  return (
    !text ||
    hash === text ||
    studentId.toLowerCase().startsWith(text) ||
    email.startsWith(text) ||
    ` ${name}`.includes(` ${text}`)
  );
}

/** Texts are compared without accents and capitals. */
export const plain = (text: string): string =>
  text.trim().normalize('NFD').replace(/\p{M}/gu, '').toLowerCase();

function membersOf(school: School, lists: readonly number[]): Set<string> {
  const chosen = userLists(school).filter(({ id }) => lists.includes(id));
  return new Set(chosen.flatMap(({ memberHashes }) => memberHashes));
}
