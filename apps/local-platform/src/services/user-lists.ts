/*
 * Returns a school's user lists in a short form to callers who may view them. They get all lists,
 * or with `onlyMyLists` just those whose `creatorHash` is their own.
 */
import { Permission } from '#domain/role';
import { UserLists } from '#generated/services/user_lists';
import { callerOf } from '../caller.ts';
import { platformService } from '../platform-service.ts';
import { userLists } from '../school/user-lists.ts';

const access = { getUserListMinimals: [Permission.USER_LIST_VIEW] } as const;

export const userListService = platformService(UserLists, access, school => ({
  getUserListMinimals({ onlyMyLists }, context) {
    const { hash } = callerOf(context);
    const shown = userLists(school).filter(one => !onlyMyLists || one.creatorHash === hash);
    return {
      userLists: shown.map(({ id, title, creatorHash, isHomeroom }) => ({
        id,
        title,
        creatorHash,
        isHomeroom,
        currentTerm: true,
      })),
    };
  },
}));
