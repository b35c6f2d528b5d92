/*
 * Answers the calls that read, change and export the membership lists of a school. A call first
 * derives the caller's rights with `rightsOf`, then looks up one list with `find` or several with
 * `ofTypes`, and checks the list against the right that the action needs. Changes are written
 * through `storeList` and `deleteList`, which also tell listeners about the change. Lists are
 * returned through `view`, which counts and shows only the members that `peopleOf` yields for this
 * caller.
 */
import { Code, ConnectError, type HandlerContext } from '@connectrpc/connect';
import { MembershipListType } from '#domain/membership-list/membership-list-type.ts';
import {
  fromMembershipListProto,
  toMembershipListProto,
} from '#domain/membership-list/membership-list-record.ts';
import { Permission } from '#domain/role/permission.ts';
import { MembershipListManager } from '#generated/services/membership_list_manager';
import { admit, callerOf } from '../caller.ts';
import { countDeniedPasses } from '../hall-pass/count-denied-passes.ts';
import { exportFile } from '../lists/export-file.ts';
import { platformService } from '../platform-service.ts';
import { hasPermission } from '../roles/permissions-of.ts';
import type { School } from '../school.ts';
import { newListId } from '../user-lists/list-ids.ts';
import { userLists } from '../user-lists/user-lists.ts';
import { type ListRights, allowed, listRights } from './list-rights.ts';
import {
  type StoredMembershipList,
  deleteList,
  membershipLists,
  storeList,
} from './membership-lists.ts';
import { personView, publicPersonView } from '../people/person-view.ts';
import { visiblePerson } from '../people/visible-people.ts';
import { bannerOf } from '../libraries/banners.ts';

/** The rights depend on the list, so the calls check them. */
const access = {
  getMembershipLists: 'signed in',
  getMembershipList: 'signed in',
  getMembershipListMembers: 'signed in',
  getMembershipsForPerson: 'signed in',
  exportMembershipList: 'signed in',
  updateMembershipList: 'signed in',
  deleteMembershipList: 'signed in',
  addMembersToMembershipList: 'signed in',
  removeMembersFromMembershipList: 'signed in',
  removeAllMembersFromList: 'signed in',
} as const;

const RECORD_READERS = [
  Permission.VIEW_PROFILE,
  Permission.USER_LIST_VIEW,
  Permission.SORLA_PEOPLE_MANAGE,
] as const;

/**
 * A request names a list by its ID or by its context. The context counts only while `listId` is 0.
 */
interface Named {
  readonly listId: number;
  readonly contextHash?: string;
}

export const membershipListManager = platformService(MembershipListManager, access, school => {
  const lists = membershipLists(school);
  const rightsOf = (context: HandlerContext) => listRights(school, callerOf(context));
  // A non-zero ID wins even if a context was sent too. A missing context never reaches the search,
  // so it can't match some list that has no context either.
  const find = ({ listId, contextHash }: Named) =>
    listId || !contextHash
      ? lists.get(listId)
      : [...lists.values()].find(one => one.contextHash === contextHash);
  // Lists that the caller may not see are dropped silently, not refused. The sorting works on the
  // filtered copy, and lists of equal priority keep their order in the map.
  const ofTypes = (types: readonly string[], { maySee }: ListRights) =>
    [...lists.values()]
      .filter(one => types.includes(one.listType!) && maySee(one))
      .sort((a, b) => a.priority - b.priority);

  /** Students can manage the lists of their events, but don't receive ID numbers and grades. */
  const viewFor = (context: HandlerContext) =>
    hasPermission(school, callerOf(context), ...RECORD_READERS) ? personView : publicPersonView;

  const store = (list: StoredMembershipList) => storeList(school, list);

  /** The ID may also belong to a user list or a class. */
  function membersOf(named: Named, context: HandlerContext) {
    const { maySeeMembers, maySeeUserList, peopleOf } = rightsOf(context);
    // User lists are searched first and need a permission of their own. For any other ID, the
    // right to see the members of the membership list decides.
    const userList = userLists(school).find(({ id }) => id === named.listId);
    if (userList) {
      admit(context, [Permission.USER_LIST_VIEW]);
      const { memberHashes } = allowed(userList, maySeeUserList);
      return peopleOf(memberHashes);
    }
    return peopleOf(allowed(find(named), maySeeMembers).members);
  }

  // Only missing `hashes` stand for all members; an empty array names nobody. Even then the
  // removal goes through `without` from the caller's rights instead of simply emptying the list.
  function remove(named: Named, context: HandlerContext, hashes?: readonly string[]) {
    const { mayChange, without } = rightsOf(context);
    const list = allowed(find(named), mayChange);
    store({ ...list, members: without(list.members, hashes ?? list.members) });
    return {};
  }

  return {
    getMembershipLists({ listType, activeOnly }, context) {
      const rights = rightsOf(context);
      const found = ofTypes(listType, rights).filter(({ active }) => active || !activeOnly);
      return { membership: found.map(list => view(school, list, rights)) };
    },

    getMembershipList({ includeMembers, ...named }, context) {
      const rights = rightsOf(context);
      const list = find(named);
      // A context that has no list yet is a normal answer, marked by the ID 0. An unknown non-zero
      // ID goes on to the check below.
      if (!list && !named.listId) return { membershipList: { listId: 0 } };
      const isAllowed = includeMembers ? rights.maySeeMembers : rights.maySee;
      return {
        membershipList: view(school, allowed(list, isAllowed), rights, includeMembers),
      };
    },

    getMembershipListMembers: (named, context) => ({
      persons: membersOf(named, context).map(viewFor(context)),
    }),

    getMembershipsForPerson({ personHash, listTypes }, context) {
      // People can ask for their own lists without a permission. The rights still filter which of
      // those lists are shown.
      if (personHash !== callerOf(context).hash) {
        admit(context, [Permission.VIEW_PROFILE, Permission.KIOSK_MANAGE]);
      }
      const rights = rightsOf(context);
      const person = visiblePerson(school, callerOf(context), personHash);
      // If the person isn't visible to the caller, nothing matches and the answer is empty instead
      // of an error.
      const found = ofTypes(listTypes, rights).filter(
        ({ members }) => person && members.includes(person.hash),
      );
      return { membership: found.map(list => view(school, list, rights)) };
    },

    // Takes the same members and the same view as `getMembershipListMembers`, so the file holds no
    // more than the page may show. The four columns stay the same for each view.
    exportMembershipList: (named, context) =>
      exportFile('members.csv', [
        ['First name', 'Last name', 'ID number', 'Grade'],
        ...membersOf(named, context)
          .map(viewFor(context))
          .map(one => [one.firstName, one.lastName, one.studentId, one.grade]),
      ]),

    /** A list that is sent without members keeps its stored ones. */
    updateMembershipList({ membershipList: sent }, context) {
      // `Object.hasOwn` also rejects inherited names such as "toString", which `in` would accept
      // as a type.
      if (!sent || !Object.hasOwn(MembershipListType, sent.listType)) {
        throw new ConnectError('A list needs a type', Code.InvalidArgument);
      }
      const rights = rightsOf(context);
      // The count and the image are not stored. `view` works them out again for each answer.
      const { memberCount, bannerImage, ...fields } = fromMembershipListProto(sent);
      const stored = find(sent);
      const fresh = {
        ...fields,
        id: stored?.id ?? newListId(school),
        creatorHash: callerOf(context).hash,
      };
      // An ID that isn't known never creates a list, because then `stored` is passed on as
      // undefined. Without an ID, the list of the context is used or, if there is none, a new one
      // without members, so that creating needs `mayChange` too.
      const before = allowed(
        fields.id ? stored : (stored ?? { ...fresh, members: [] }),
        rights.mayChange,
      );
      // These four come from the checked list and override what was sent. Otherwise a caller could
      // pass the check for one type and then store another.
      const { id, listType, contextHash, creatorHash } = before;
      const seen = rights.peopleOf(before.members).map(({ hash }) => hash);
      // Sent members replace only those whom the caller can see. With a, b and c stored, c hidden
      // from the caller, and b and d sent, a and b are taken off, c stays, and the result is c, b,
      // d, provided that `mayAdd` accepts b and d.
      const kept = rights.without(before.members, fields.members.length ? seen : []);
      const members = [...new Set([...kept, ...fields.members.filter(rights.mayAdd)])];
      const list = { ...fields, id, listType, contextHash, creatorHash, members };
      store(list);
      return { membershipList: view(school, list, rights) };
    },

    deleteMembershipList(named, context) {
      deleteList(school, allowed(find(named), rightsOf(context).mayChange));
      return {};
    },

    addMembersToMembershipList({ personHash, ...named }, context) {
      const { mayChange, mayAdd } = rightsOf(context);
      const list = allowed(find(named), mayChange);
      const validHashes = personHash.filter(mayAdd);
      // The set drops duplicates and people who are on the list already. Those still count as
      // valid in the answer.
      store({ ...list, members: [...new Set([...list.members, ...validHashes])] });
      return { validHashes, invalidHashes: personHash.filter(hash => !mayAdd(hash)) };
    },

    removeMembersFromMembershipList: ({ personHash, ...named }, context) =>
      remove(named, context, personHash),

    removeAllMembersFromList: (named, context) => remove(named, context),
  };
});

function view(
  school: School,
  list: StoredMembershipList,
  { peopleOf }: ListRights,
  includeMembers = false,
) {
  // The count covers only the people whom the caller can see, even if the members themselves are
  // left out. With five stored and three visible, it is 3.
  const members = peopleOf(list.members).map(({ hash }) => hash);
  const bannerImage = bannerOf(school, list.bannerHash)?.image;
  // The fields after the spread have to stay there, since they replace the stored members and the
  // stored number of denied passes.
  return toMembershipListProto({
    ...list,
    memberCount: members.length,
    deniedPasses: list.listType === 'NO_PARTY' ? countDeniedPasses(school, list.id) : 0,
    members: includeMembers ? members : [],
    ...(bannerImage && { bannerImage }),
  });
}
