/*
 * Calls the user list, member, membership list, people and report services through clients on a
 * test platform and checks who may read or change which list. Every test signs a caller in with
 * `signInAs` and then mixes calls through the clients with direct reads of the school's data, so a
 * change made by a call is checked in the store as well. The table of refused attempts yields one
 * test per row. The other tests cover filtering by a private list, class members, homerooms, the
 * shared IDs and the limits of a school manager.
 */
import { Code, createClient } from '@connectrpc/connect';
import { expect, it } from 'vitest';
import { Permission } from '#domain/role/permission.ts';
import { MembershipListManager } from '#generated/services/membership_list_manager';
import { PeopleCollection } from '#generated/services/people_collection';
import { StatsReportManager } from '#generated/services/stats_report_manager';
import { UserLists } from '#generated/services/user_lists';
import { UserListsMember } from '#generated/services/user_lists_member';
import '../hall-pass/hall-pass-reports.ts';
import { membershipLists } from '../membership-list/membership-lists.ts';
import { classes } from '../my-class/classes.ts';
import { peopleCollection } from '../people/people-collection.ts';
import { storePerson } from '../people/people-events.ts';
import { statsReportManager } from '../reports/stats-report-manager.ts';
import { sorlaSettings } from '../sorla/sorla-settings.ts';
import { userLists } from './user-lists.ts';
import { testPlatform } from '../test-platform.ts';
import { membershipListManager } from '../membership-list/membership-list-manager.ts';
import { userListsMember } from './user-lists-member.ts';
import { userListService } from './user-list-service.ts';

function signInAs(caller: string) {
  const services = [
    userListService,
    userListsMember,
    membershipListManager,
    peopleCollection,
    statsReportManager,
  ];
  const { school, transport } = testPlatform(services, { caller });
  const named = [...membershipLists(school).values()];
  return {
    school,
    transport,
    lists: createClient(UserLists, transport),
    members: createClient(UserListsMember, transport),
    memberships: createClient(MembershipListManager, transport),
    // Searches anew on each call and throws once the list is gone, so a test that deletes a list
    // has to take its ID first. `listId` below searches the membership lists as they were at
    // sign-in.
    id: (title: string) => userLists(school).find(one => one.title === title)!.id,
    listId: (name: string) => named.find(one => one.name === name)!.id,
  };
}
type Caller = ReturnType<typeof signInAs>;
/**
 * The first two entries fill the placeholders in the test's title, and the function makes the one
 * call that has to fail.
 */
type Attempt = [who: string, what: string, (caller: Caller) => Promise<unknown>];

const hash = ['mei-tanaka'];

// prettier-ignore
const refused: Attempt[] = [
  ['clara-whitlock', "read another's private list", c => c.lists.getUserList({ id: c.id('Yearbook') })],
  ['clara-whitlock', 'read its members', c => c.members.listUserListMembers({ userListId: c.id('Yearbook') })],
  ['clara-whitlock', "change another's list", c => c.lists.updateUserList({ list: { id: c.id('Robotics'), title: 'Mine' } })],
  ['clara-whitlock', 'delete it', c => c.lists.deleteUserList({ id: c.id('Robotics') })],
  ['clara-whitlock', 'fill it', c => c.members.addUserListMember({ userListId: c.id('Robotics'), hash })],
  ['clara-whitlock', 'make it a homeroom', c => c.lists.setHomeroom({ ids: [c.id('Reading group'), c.id('Robotics')] })],
  ['clara-whitlock', 'take over a sticker as managers', c => c.lists.createUserList({ title: 'Mine', managerListId: c.listId('Band') })],
  ['clara-whitlock', 'empty the no-pass list', c => c.memberships.removeAllMembersFromList({ listId: c.listId('No Pass List') })],
  ['clara-whitlock', 'change it under another type', c => c.memberships.updateMembershipList({ membershipList: { listId: c.listId('No Pass List'), listType: 'USER_LIST_MANAGER' } })],
  ['oskar-brandt', 'become a manager', c => c.memberships.addMembersToMembershipList({ listId: c.listId('List Managers'), personHash: ['oskar-brandt'] })],
  ['clara-whitlock', 'go on choosing managers once she is no teacher any more', c => {
    // The client already exists when her role changes, so the refusal has to come from the role at
    // the time of the call, not at sign-in.
    storePerson(c.school, { ...c.school.people.get('clara-whitlock')!, role: 'PARENT' });
    return c.memberships.addMembersToMembershipList({ listId: c.listId('List Managers'), personHash: ['oskar-brandt'] });
  }],
  ['clara-whitlock', 'read a private list as a membership list', c => c.memberships.getMembershipListMembers({ listId: c.id('Yearbook') })],
  ['mei-tanaka', 'read a user list as a membership list', c => c.memberships.getMembershipListMembers({ listId: c.id('Chess club') })],
  ['bettina-krause', 'grant rights that she lacks', c => c.memberships.updateMembershipList({ membershipList: { listType: 'POINTS_MANAGER' } })],
  ['mei-tanaka', 'read a no-party group', c => c.memberships.getMembershipList({ listId: c.listId('East wing') })],
  ['mei-tanaka', 'read who has no access', c => c.memberships.getMembershipListMembers({ listId: c.listId('No Access') })],
  ['mei-tanaka', "read another's stickers", c => c.memberships.getMembershipsForPerson({ personHash: 'kofi-mensah' })],
];

it.each(refused)('%s may not %s', async (caller, _, attempt) => {
  // Expects this exact code, so an attempt that fails for another reason, such as a missing list
  // or an invalid field, doesn't pass as a refusal.
  await expect(attempt(signInAs(caller))).rejects.toMatchObject({ code: Code.PermissionDenied });
});

it('filters people and reports by a private list only for those who may see it', async () => {
  // The second caller proves that the list has people and report rows to show. Without her, an
  // empty answer for the first caller would prove nothing.
  for (const [caller, isShown] of [
    ['clara-whitlock', false],
    ['helen-marchetti', true],
  ] as const) {
    const { school, id, transport } = signInAs(caller);
    sorlaSettings(school).settings.PASS_STAFF_VIEW_REPORTS = true;
    const lists = [id('Yearbook')];
    const { people } = await createClient(PeopleCollection, transport).getPeopleForSelector({
      lists,
    });
    const { info } = await createClient(StatsReportManager, transport).getReport({
      reportType: 'hall_pass_student',
      hallPassFilters: { user: lists },
    });
    // Both calls have to succeed for both callers: a filter that the caller may not use gives an
    // empty answer, not an error.
    expect([people.length > 0, info.length > 0]).toEqual([isShown, isShown]);
  }
});

it('lets managers change a list, and nobody the members of a class', async () => {
  const { school, id, members } = signInAs('clara-whitlock');
  const { member } = await members.addUserListMember({ userListId: id('Orchestra trip'), hash });
  expect(member.map(one => one.hash)).toContain(hash[0]);

  const section = userLists(school).find(one => one.sourcedId)!;
  // Gives the class the managers of the first list, Orchestra trip, which the caller has just
  // changed. Otherwise the call could end with PermissionDenied before it reaches the check for
  // lists of the SIS.
  section.managerListId = userLists(school)[0]!.managerListId;
  await expect(members.addUserListMember({ userListId: section.id, hash })).rejects.toMatchObject({
    code: Code.FailedPrecondition,
  });
});

it('changes the homerooms that are left of a selection', async () => {
  const { school, id, lists } = signInAs('helen-marchetti');
  // Takes both IDs before the deletion, because `id` can't find the title afterwards.
  const ids = [id('Chess club'), id('Yearbook')];
  await lists.deleteUserList({ id: ids[1]! });
  await lists.setHomeroom({ ids, enableHomeroom: true });
  expect(userLists(school).find(list => list.id === ids[0])!.isHomeroom).toBe(true);
  // Only the deleted list is left in this selection, so nothing remains to change and the call
  // fails instead of silently doing nothing.
  await expect(lists.setHomeroom({ ids: ids.slice(1) })).rejects.toMatchObject({
    code: Code.NotFound,
  });
});

it('gives user lists, membership lists and classes one range of IDs', async () => {
  const { school, id, lists, memberships } = signInAs('helen-marchetti');
  // Adds a list of each kind, so that IDs given out at run time are compared along with the seeded
  // ones.
  await lists.createUserList({ title: 'Debate' });
  await memberships.updateMembershipList({ membershipList: { listType: 'STICKER' } });
  const userListIds = userLists(school).map(list => list.id);
  const ids = [...userListIds, ...membershipLists(school).keys()];
  // A set drops duplicates, so the sizes match only if no ID occurs twice.
  expect(new Set(ids).size).toBe(ids.length);
  // Classes appear among the user lists under their own IDs. That is why they aren't added to
  // `ids`, where they would count as duplicates.
  expect(userListIds).toEqual(expect.arrayContaining(classes(school).map(one => one.id)));

  // Reads a user list and a class through the call for membership lists, which works only while an
  // ID points to a single list.
  const membersOf = async (listId: number) =>
    (await memberships.getMembershipListMembers({ listId })).persons.map(one => one.personHash);
  const chessClub = userLists(school).find(list => list.id === id('Chess club'))!;
  const lastClass = classes(school).at(-1)!;
  expect(await membersOf(chessClub.id)).toEqual(chessClub.memberHashes);
  expect(await membersOf(lastClass.id)).toEqual(lastClass.studentHashes);
});

it('keeps a school manager to the people of their school', async () => {
  const { school, memberships, listId } = signInAs('bettina-krause');
  const bettina = school.people.get('bettina-krause')!;
  const permissionOverrides = { [Permission.POINTS_MANAGE]: true };
  school.people.set(bettina.hash, { ...bettina, permissionOverrides });
  const team = { listId: listId('Foxes') };
  // A function, because the members have to be read again after the removal.
  const stored = () => membershipLists(school).get(team.listId)!.members;
  // Members whose first parent group differs from the caller's. They are the ones she may neither
  // see, add nor remove.
  const others = stored().filter(
    one => school.people.get(one)!.parentGroup![0] !== bettina.parentGroup![0],
  );

  // With 10 stored members, 4 of them from elsewhere, she gets 6.
  const { persons } = await memberships.getMembershipListMembers(team);
  expect(persons).toHaveLength(stored().length - others.length);
  expect(
    await memberships.addMembersToMembershipList({ ...team, personHash: others }),
  ).toMatchObject({ validHashes: [], invalidHashes: others });
  await memberships.removeAllMembersFromList(team);
  // Removing all members takes out only those of her own school and keeps the others in their
  // order.
  expect(stored()).toEqual(others);
  // Guards the test itself: with no members from elsewhere, the expectations above would hold even
  // without any limit.
  expect(others).not.toEqual([]);
});
