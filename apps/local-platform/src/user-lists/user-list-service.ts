/*
 * Serves the calls that list, show, create, change and delete user lists. The permissions in
 * `access` decide who may make a call at all, and the rights worked out for each request decide
 * which lists it may touch. Creating and updating both pass the sent fields through `checked`
 * before anything is stored. The methods change the school's shared array and its records in
 * place, so the other services see each change.
 */
import { Code, ConnectError, type HandlerContext } from '@connectrpc/connect';
import { Permission } from '#domain/role/permission.ts';
import { UserLists } from '#generated/services/user_lists';
import type { CreateUserListRequest, UserList } from '#generated/user_list';
import { callerOf } from '../caller.ts';
import { clock } from '../clock.ts';
import { platformService } from '../platform-service.ts';
import { type ListRights, allowed, listRights } from '../membership-list/list-rights.ts';
import { membershipLists } from '../membership-list/membership-lists.ts';
import { termOn } from '../schedules/timetable.ts';
import { newListId } from './list-ids.ts';
import { userListView } from './user-list-view.ts';
import { BLANK_USER_LIST, type UserListRecord, userLists } from './user-lists.ts';

const viewers = [Permission.USER_LIST_VIEW] as const;
/** School managers filter reports by lists, and register students to their homerooms. */
const readers = [...viewers, Permission.SORLA_PEOPLE_MANAGE] as const;
/**
 * Changing calls ask only for the viewing permission here, because managers may change a list too.
 * `mayChangeUserList` then decides for the list in question.
 */
const access = {
  getUserListMinimals: readers,
  listUserLists: readers,
  getUserList: viewers,
  createUserList: [Permission.USER_LIST_ADMIN, Permission.USER_LIST_CREATE],
  updateUserList: viewers,
  deleteUserList: viewers,
  setHomeroom: viewers,
} as const;

const PAGE_SIZE = 100;

export const userListService = platformService(UserLists, access, school => {
  // Other modules read the same array, so lists are added with `push` and removed with `splice`. A
  // filtered copy would leave them with the old lists.
  const lists = userLists(school);
  const rightsOf = (context: HandlerContext) => listRights(school, callerOf(context));
  const find = (wanted: number | undefined) => lists.find(({ id }) => id === wanted);

  /** Returns the fields that people may set. The platform and the SIS set the others. */
  function checked(
    rights: ListRights,
    sent: CreateUserListRequest | UserList,
    stored?: UserListRecord,
  ) {
    const { description, location, active, isHomeroom, managerListId } = sent;
    const title = sent.title.trim();
    // A class from the SIS keeps its stored ID, whatever the client sends.
    const uuid = stored?.sourcedId ? stored.uuid : sent.uuid.trim();
    // Leaves out the list being updated, so that it doesn't clash with its own ID or managers. For
    // a new list, this is every list.
    const others = lists.filter(one => one !== stored);
    if (!title) throw new ConnectError('A list needs a title', Code.InvalidArgument);
    if (uuid && others.some(one => one.uuid === uuid)) {
      throw new ConnectError('Another list has this List ID', Code.AlreadyExists);
    }
    // Checks the managers only when they change, so somebody can still edit a list whose managers
    // they may not choose. No two lists may share managers, because `deleteUserList` deletes them
    // with the list.
    if (managerListId && managerListId !== stored?.managerListId) {
      allowed(
        membershipLists(school).get(managerListId),
        managers =>
          managers.listType === 'USER_LIST_MANAGER' &&
          rights.mayChange(managers) &&
          !others.some(one => one.managerListId === managerListId),
      );
    }
    const fields = { title, uuid, description, location, active, isHomeroom, managerListId };
    // `public` is a reserved word in modules and can't be a variable, so it is copied separately.
    return { ...fields, public: sent.public, updated: clock.now() };
  }

  return {
    getUserListMinimals({ onlyMyLists }, context) {
      const { isMine, maySeeUserList } = rightsOf(context);
      // A list without terms counts as current throughout the year, any other only during one of
      // its terms.
      const current = termOn(school, clock.now())?.sourcedId ?? '';
      const shown = lists.filter(onlyMyLists ? isMine : maySeeUserList).filter(one => one.active);
      return {
        userLists: shown.map(({ id, title, creatorHash, isHomeroom, termSourceIds: terms }) => ({
          id,
          title,
          creatorHash,
          isHomeroom,
          terms,
          termId: terms[0] ?? '',
          currentTerm: !terms.length || terms.includes(current),
        })),
      };
    },

    /** The token is the number of lists on the previous pages. */
    listUserLists({ pageSize, pageToken, showInactive }, context) {
      const rights = rightsOf(context);
      const shown = lists.filter(one => rights.maySeeUserList(one) && (one.active || showInactive));
      // With 250 visible lists, token 100 and no page size, the end is 200 and the next token
      // "200". The page after that would end at 300, so it gets no token.
      const end = pageToken + (pageSize || PAGE_SIZE);
      return {
        userLists: shown.slice(pageToken, end).map(one => userListView(school, rights, one)),
        nextPageToken: end < shown.length ? String(end) : '',
      };
    },

    getUserList({ id }, context) {
      const rights = rightsOf(context);
      return userListView(school, rights, allowed(find(id), rights.maySeeUserList));
    },

    createUserList(sent, context) {
      const rights = rightsOf(context);
      // The order matters: the checked fields replace the defaults, and the ID comes last, so a
      // refused request uses up no ID.
      const list = {
        ...BLANK_USER_LIST,
        ...checked(rights, sent),
        id: newListId(school),
        creatorHash: callerOf(context).hash,
        created: clock.now(),
      };
      lists.push(list);
      return userListView(school, rights, list);
    },

    updateUserList({ list: sent }, context) {
      const rights = rightsOf(context);
      const list = allowed(find(sent?.id), rights.mayChangeUserList);
      // `checked` runs before anything is assigned, so a refused update leaves the list as it was.
      return userListView(school, rights, Object.assign(list, checked(rights, sent!, list)));
    },

    deleteUserList({ id }, context) {
      const list = allowed(find(id), rightsOf(context).mayChangeUserList);
      lists.splice(lists.indexOf(list), 1);
      membershipLists(school).delete(list.managerListId);
      return {};
    },

    /** Lists that a colleague has deleted meanwhile are left out. */
    setHomeroom({ ids, enableHomeroom }, context) {
      const { mayChangeUserList } = rightsOf(context);
      const remaining = lists.filter(({ id }) => ids.includes(id));
      if (!remaining.length) throw new ConnectError('There is no such list', Code.NotFound);
      // `map` checks every list before the loop changes the first one, so a single refusal leaves
      // all of them unchanged.
      for (const list of remaining.map(one => allowed(one, mayChangeUserList))) {
        Object.assign(list, { isHomeroom: enableHomeroom, updated: clock.now() });
      }
      return {};
    },
  };
});
