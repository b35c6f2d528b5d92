/*
 * Turns a stored user list into the answer that clients get, with names in place of bare hashes.
 * The caller's rights determine the people and managers in it.
 */
import { toDateTime } from '#domain/date/proto-date-converters.ts';
import type { School } from '../school.ts';
import type { ListRights } from '../membership-list/list-rights.ts';
import type { UserListRecord } from './user-lists.ts';

export const membersOfUserList = ({ peopleOf }: ListRights, { memberHashes }: UserListRecord) =>
  peopleOf(memberHashes).map(({ hash, studentId, firstName, lastName, role }) => ({
    hash,
    studentId,
    firstName,
    lastName,
    role,
  }));

/** Returns a list as the caller may see it. */
export function userListView(school: School, rights: ListRights, list: UserListRecord) {
  // Takes out the fields that the answer replaces, so neither raw dates nor member hashes are sent
  // along.
  const { created, updated, creatorHash, memberHashes, ...fields } = list;
  // Somebody who is no longer among the people gets empty names instead of failing the call.
  const named = (hash: string) => {
    const { firstName = '', lastName = '' } = school.people.get(hash) ?? {};
    return { hash, firstName, lastName };
  };
  return {
    ...fields,
    createTime: toDateTime(created),
    updateTime: toDateTime(updated),
    creator: named(creatorHash),
    managers: rights.managersOf(list).map(named),
    memberCount: membersOfUserList(rights, list).length,
    isSis: !!list.sourcedId,
  };
}
