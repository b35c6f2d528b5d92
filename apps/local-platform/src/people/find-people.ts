import { isMember } from '#domain/group/group-record.ts';
import type { GetPeopleForSelectorRequest } from '#generated/people_collection';
import { hasGroupRight } from '../groups/group-access.ts';
import { groups, rankOf } from '../groups/groups.ts';
import { actorOf } from '../roles/actor-of.ts';
import type { Person, School } from '../school.ts';
import { membersOfLists } from '../user-lists/members-of-lists.ts';
import { matchesName } from '#domain/name-search/matches-name.ts';
import { plain } from '#domain/name-search/plain.ts';
import { visiblePeople } from './visible-people.ts';

type Filters = Partial<GetPeopleForSelectorRequest>;

/**
 * Returns the people who match the filters and whom the caller may see. An empty filter has no
 * effect.
 */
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
  const members = lists?.length ? membersOfLists(school, caller, lists) : undefined;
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

/**
 * Whether the text matches the person's name, the start of their ID number or e-mail address, or
 * their whole hash.
 */
export function isFoundBy(person: Person, text: string): boolean {
  const { email, studentId } = person;
  return (
    studentId.toLowerCase().startsWith(text) ||
    email.startsWith(text) ||
    isFoundByName(person, text)
  );
}

/**
 * For callers who may not see ID numbers and addresses. With a search, they could guess them
 * character by character.
 */
export const isFoundByName = (person: Person, text: string): boolean =>
  person.hash === text || matchesName(plain(`${person.firstName} ${person.lastName}`), text);

const { compare } = new Intl.Collator('en');

/** The default order, which also decides between people with the same last name or first name. */
export const byName = (a: Person, b: Person): number =>
  compare(a.lastName, b.lastName) || compare(a.firstName, b.firstName);
