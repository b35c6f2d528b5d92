/*
 * Exercises the facade, the change service, the activity service and the guard together against a
 * local platform. `groupsOf` signs a person in and waits until the groups have loaded. Tests then
 * make calls fail through `failing`, or change the platform's data without the client knowing, and
 * check what the store holds afterwards. Expected ranks, counts and names rest on the platform's
 * sample people and groups.
 */
import { TestBed } from '@angular/core/testing';
import { Router } from '@angular/router';
import { create } from '@bufbuild/protobuf';
import { Subject, firstValueFrom } from 'rxjs';
import { expect, it, vi } from 'vitest';
import { GroupNotificationAction } from '#domain/group/group-constants.ts';
import type { GroupRecord } from '#domain/group/group-record.ts';
import { GetSorlaGroupsResponseSchema } from '#generated/group';
import { NotificationSchema } from '#generated/notification';
import { StreamManager } from '#ui/stream-manager/stream-manager.ts';
import { SlSuccessDialogService } from '#ui/success/sl-success-dialog-service.ts';
import { groups as schoolGroups, setRank } from '#local-platform/groups/groups.ts';
import { archivePerson } from '#local-platform/people/archive-person.ts';
import { contentSession } from '#app/community/testing/content-session.ts';
import { NotificationsFacade } from '#app/shared/notifications/notifications-facade.ts';
import { PEOPLE_CHANGED } from '#app/shared/people-data/people-changed.ts';
import { GroupActivityService } from './group-activity-service.ts';
import { GroupChangesService } from './group-changes-service.ts';
import { groupMemberGuard } from './group-member-guard.ts';
import { GroupsFacade } from './groups-facade.ts';
import { GroupsService } from './groups-service.ts';

async function groupsOf(person: string) {
  const session = await contentSession(person);
  const groups = TestBed.inject(GroupsFacade);
  await groups.whenLoaded();
  // A function, so that each call reads the record that the store holds at that moment.
  const robotics = () => groups.getGroup('robotics-team')!;
  return { ...session, groups, robotics, changes: TestBed.inject(GroupChangesService) };
}

// The fourth row names a call that fails. Without the groups the guard can't judge, so it lets the
// person stay on the feed. With them it sends the same person to About.
it.each([
  ['amara-okonkwo', 'feed'],
  ['ravi-menon', 'feed'],
  ['mateo-vargas', 'about'],
  ['mateo-vargas', 'feed', 'getSorlaGroups'],
])('%s, arriving before the groups have loaded, lands on %s', async (person, tab, lost = '') => {
  (await contentSession(person)).failing.add(lost);
  const router = TestBed.inject(Router);
  const children = [
    { path: 'feed', canActivate: [groupMemberGuard], children: [] },
    { path: 'about', children: [] },
  ];
  router.resetConfig([
    { path: 'groups/view/:groupHash', children },
    { path: '', children: [] },
  ]);
  await router.navigateByUrl('/groups/view/robotics-team/feed');
  expect(router.url).toBe(`/groups/view/robotics-team/${tab}`);

  const groups = TestBed.inject(GroupsFacade);
  expect(groups.getCurrentGroup()?.name).toBe(lost ? undefined : 'Robotics Team');
  await router.navigateByUrl('/');
  // The last route has no `groupHash` parameter, so the hash falls back to empty.
  expect(groups.currentGroupHash()).toBe('');
});

// An empty offer marks a school that the person belongs to but may not leave. A school that is
// missing, as two are in the last row, isn't listed for that person at all.
it.each([
  ['vincent-amari', { Elementary: 'Join', High: 'Join', Middle: 'Leave' }],
  ['farid-nielsen', { Elementary: 'Ask', High: '', Middle: 'Ask' }],
  ['bettina-krause', { High: '' }],
])('offers %s the schools that they can join, and their own: %j', async (person, schools) => {
  const { groups } = await groupsOf(person);
  const offerFor = (group: GroupRecord) => {
    if (group.rank) return groups.mayLeave(group) ? 'Leave' : '';
    return groups.findRankAfterJoin(group) === 'MEMBER' ? 'Join' : 'Ask';
  };
  const listed = groups.getAllGroupsList().filter(({ isParent }) => isParent);
  const offers = listed.map(group => [group.name.replace('Ridgeline ', ''), offerFor(group)]);
  expect(Object.fromEntries(offers)).toEqual(schools);
});

it('asks to join, withdraws, and restores the rank after a failure', async () => {
  const { changes, robotics, failing, notices } = await groupsOf('theo-lindqvist');
  const { memberCount } = robotics();
  // Not awaited yet, because LOADING is set before the first wait and is gone once the change has
  // ended.
  const joining = changes.dispatchRequestToJoinGroup(robotics());
  expect(robotics().rank).toBe('LOADING');
  await joining;
  expect(robotics()).toMatchObject({ rank: 'PENDING', memberCount });

  failing.add('cancelJoin');
  expect(await changes.dispatchCancelRequestToJoinGroup(robotics())).toBe(false);
  expect([robotics().rank, notices().length]).toEqual(['PENDING', 1]);
  failing.clear();
  await changes.dispatchCancelRequestToJoinGroup(robotics());
  expect(robotics().rank).toBeUndefined();
});

it('welcomes a person who withdraws a request that was just accepted', async () => {
  const { changes, robotics, school, notices } = await groupsOf('theo-lindqvist');
  await changes.dispatchRequestToJoinGroup(robotics());
  // Changes the platform directly, so the store still says PENDING when the withdrawal is sent.
  setRank(school, schoolGroups(school).get('robotics-team')!, 'theo-lindqvist', 'MEMBER');
  // Spying starts after the request, so that its own dialog isn't recorded.
  const announced = vi.spyOn(TestBed.inject(SlSuccessDialogService), 'open');
  expect(await changes.dispatchCancelRequestToJoinGroup(robotics())).toBe(false);
  expect(announced).toHaveBeenLastCalledWith({ text: 'Group joined!' });
  expect([robotics().rank, notices()]).toEqual(['MEMBER', []]);
});

it('knows of an accepted request once the group is opened', async () => {
  const { changes, groups, robotics, school } = await groupsOf('theo-lindqvist');
  await changes.dispatchRequestToJoinGroup(robotics());
  setRank(school, schoolGroups(school).get('robotics-team')!, 'theo-lindqvist', 'MEMBER');
  // The rank is taken from the loaded member list, since the stored one is PENDING both before and
  // after the request.
  await groups.dispatchLoadGroupDetails('robotics-team');
  expect(robotics().rank).toBe('MEMBER');
});

it('loads the groups again if they were requested before the user joined one', async () => {
  const { changes, groups, robotics } = await groupsOf('theo-lindqvist');
  const service = TestBed.inject(GroupsService);
  const old = await service.getSorlaGroups();
  // Holds back the first answer so that it arrives after the join. The mock serves one call, and
  // the repeated request reaches the platform.
  const late = new Subject<typeof old>();
  vi.spyOn(service, 'getSorlaGroups').mockReturnValueOnce(firstValueFrom(late));
  const reloading = groups.reload();
  await changes.dispatchRequestToJoinGroup(robotics());
  // This answer predates the join. The facade sees that a change was tracked since the request,
  // and asks again instead of storing it.
  late.next(old);
  await reloading;
  expect(robotics().rank).toBe('PENDING');

  // After a change by the user, the facade reloads instead of storing an answer that came from
  // elsewhere, so even this empty one removes nothing.
  groups.dispatchLoadGroupsSuccess(create(GetSorlaGroupsResponseSchema));
  expect(robotics().rank).toBe('PENDING');
});

it('counts the members again once one was archived', async () => {
  const { groups, robotics, school } = await groupsOf('ravi-menon');
  const { memberCount } = robotics();
  archivePerson(school, school.people.get('amara-okonkwo')!);
  // This only marks the groups as old. `whenLoaded` is what fetches them.
  await TestBed.inject(StreamManager).restartStreams(PEOPLE_CHANGED);
  await groups.whenLoaded();
  expect(robotics().memberCount).toBe(memberCount - 1);
});

it("keeps the owner's rank when she removes another, and counts no requests", async () => {
  const { changes, robotics, failing } = await groupsOf('clara-whitlock');
  const { memberCount } = robotics();
  // The owner's rank is found anew in the returned list, in which she is still the owner.
  await changes.removeMembers('robotics-team', ['mei-tanaka']);
  expect(robotics()).toMatchObject({ rank: 'OWNER', memberCount: memberCount - 1 });

  failing.add('deleteGroup');
  expect(await changes.dispatchDeleteGroup(robotics())).toBe(false);
  expect(robotics().rank).toBe('OWNER');
});

it('stores a new group with its owner, and shows the next person none of it', async () => {
  const { changes, groups, signIn } = await groupsOf('ravi-menon');
  await changes.createGroup({ name: 'a kite club', categoryId: 1 });
  // Index 0 relies on the sort by name, which puts this name before those of the platform's
  // groups.
  expect(groups.getAllGroups()[0]).toMatchObject({
    name: 'a kite club',
    rank: 'OWNER',
    memberCount: 1,
  });

  await signIn('theo-lindqvist');
  // Checked without waiting for the new person's groups, since anything left from the last one
  // would show right now.
  expect(groups.getAllGroups().filter(({ rank }) => rank === 'OWNER')).toEqual([]);
  expect((await groups.whenLoaded())[0]).toMatchObject({ name: 'a kite club', rank: undefined });
});

it('puts a group with unseen content first until it is marked as read', async () => {
  await groupsOf('amara-okonkwo');
  const activity = TestBed.inject(GroupActivityService);
  const action = { case: 'actionGroupContent', value: { groupHash: 'robotics-team' } } as const;
  // Two notifications show that marking one clears its group: if the other stayed unseen, the
  // group would still come first.
  for (const notificationId of ['a', 'b']) {
    TestBed.inject(NotificationsFacade).add(create(NotificationSchema, { notificationId, action }));
  }
  const first = () => activity.getMyGroupsSortedByActivity()[0]!.name;
  expect(first()).toBe('Robotics Team');
  activity.dispatchMarkAsRead('robotics-team');
  expect(first()).toBe('Garden Club');
});

it('keeps a request to join unread until it is answered', async () => {
  const { changes } = await groupsOf('clara-whitlock');
  const notifications = TestBed.inject(NotificationsFacade);
  const value = { groupHash: 'robotics-team', action: GroupNotificationAction.MEMBERS };
  for (const requesterHash of ['mateo-vargas', 'ivo-petrov']) {
    // The id repeats the requester's hash, so the ids that remain name the people still waiting.
    notifications.add(
      create(NotificationSchema, {
        notificationId: requesterHash,
        action: { case: 'actionGroupContent', value },
        metadata: JSON.stringify({ requesterHash }),
      }),
    );
  }
  TestBed.inject(GroupActivityService).dispatchMarkAsRead('robotics-team');
  const waiting = () => notifications.entries().map(({ id }) => id);
  expect(waiting()).toEqual(['mateo-vargas', 'ivo-petrov']);
  // The returned list still holds the second requester as pending, so only the first one's
  // notification is marked.
  await changes.acceptMember('robotics-team', 'mateo-vargas');
  expect(waiting()).toEqual(['ivo-petrov']);
});
