/*
 * Turns a `UserList` message into the plain record that callers work with. The record's type is
 * derived from the function's result, so a field added to the message reaches `UserListRecord`
 * through the spread.
 */
import { fromDateTime } from '#domain/date/proto-date-converters.ts';
import { plainMessage } from '#domain/type/plain-message.ts';
import type { UserList } from '#generated/user_list';

export type UserListRecord = ReturnType<typeof toUserListRecord>;

/** The fields of a list that people can change. */
export type UserListFields = Pick<
  UserListRecord,
  'title' | 'uuid' | 'location' | 'managerListId' | 'public' | 'active' | 'isHomeroom'
>;

export function toUserListRecord(list: UserList) {
  // Takes out the fields that need converting or renaming, so the spread carries over only the
  // rest. A missing creator becomes one with empty names, so `creator.firstName` can be read
  // without a check.
  const { createTime, updateTime, creator, managers, isSis, ...fields } = plainMessage(list);
  return {
    ...fields,
    createTime: createTime && fromDateTime(createTime),
    updateTime: updateTime && fromDateTime(updateTime),
    creator: creator ? plainMessage(creator) : { hash: undefined, firstName: '', lastName: '' },
    managers: managers.map(plainMessage),
    isSIS: isSis,
  };
}
