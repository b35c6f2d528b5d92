/*
 * Checks which permissions people get from switches, role settings, membership lists and their own
 * overrides. Most tests change the school's data and then look into a newly issued ID token, while
 * others make a service call and expect it to succeed or be denied. Every test starts with its own
 * platform, so it can change settings and records freely.
 */
import { Code, createClient } from '@connectrpc/connect';
import { expect, it } from 'vitest';
import { Permission } from '#domain/role/permission.ts';
import { grantedPermissions } from '#domain/token/id-token-claims.ts';
import { HallPassManager } from '#generated/services/hall_pass_manager';
import { MembershipListManager } from '#generated/services/membership_list_manager';
import { PeopleManager } from '#generated/services/people_manager';
import { SorlaRoles } from '#generated/services/sorla_roles';
import { hallPassManager } from '../hall-pass/hall-pass-manager.ts';
import { membershipListManager } from '../membership-list/membership-list-manager.ts';
import { membershipLists } from '../membership-list/membership-lists.ts';
import { peopleManager } from '../people/people-manager.ts';
import { issueIdToken } from '../session/issue-id-token.ts';
import { sorlaSettings } from '../sorla/sorla-settings.ts';
import { testPlatform } from '../test-platform.ts';
import { readToken } from '../tokens.ts';
import { roleSettings, roles } from './roles.ts';
import { sorlaRoles } from './sorla-roles.ts';

const TEACHER = 'clara-whitlock';
const STUDENT = 'mei-tanaka';
/**
 * Only the code is compared, so the wording of a refusal can change.
 */
const DENIED = { code: Code.PermissionDenied };

function signInAs(caller: string) {
  const services = [hallPassManager, membershipListManager, peopleManager, sorlaRoles];
  const { school, transport } = testPlatform(services, { caller });
  return {
    school,
    transport,
    // Changes the school's settings object in place and leaves switches that aren't named as they
    // were.
    setSettings: (settings: object) => Object.assign(sorlaSettings(school).settings, settings),
    /** Whether the person's next ID token contains the permission. */
    holds: (hash: string, name: keyof typeof Permission) => {
      // Reads the person's record and issues a token anew each time, so a result reflects all
      // changes made up to that moment.
      const token = issueIdToken({ school, person: school.people.get(hash)! }, 60_000);
      return grantedPermissions(readToken(token)!.sorla).has(Permission[name]);
    },
  };
}

// prettier-ignore
it.each([
  [TEACHER, 'PBIS_CREATE', { PBIS_TEACHERS_TRACK: true }, true],
  [TEACHER, 'PBIS_CREATE', { PBIS_TEACHERS_TRACK: false, PBIS_STAFF_TRACK: true }, false],
  [STUDENT, 'PBIS_CREATE', { PBIS_STUDENT_LEADERS_TRACK: true }, false],
  [TEACHER, 'MANAGE_REWARDS', { PM_REWARDS_STORE: true, PM_TEACHERS_REWARDS: true }, true],
  [TEACHER, 'MANAGE_REWARDS', { PM_REWARDS_STORE: false, PM_TEACHERS_REWARDS: true }, false],
  ['helen-marchetti', 'PBIS_CREATE', { PBIS_TEACHERS_TRACK: false }, true],
] as const)('%s holds %s with %o: %s', (hash, permission, settings, expected) => {
  const { setSettings, holds } = signInAs(hash);
  // Switches can depend on each other: with `PM_REWARDS_STORE` off, `PM_TEACHERS_REWARDS` alone
  // gives a teacher nothing.
  setSettings(settings);
  expect(holds(hash, permission)).toBe(expected);
});

it('applies a changed switch to the next call', async () => {
  const { transport, setSettings } = signInAs(TEACHER);
  const { createHallPass } = createClient(HallPassManager, transport);
  const request = { hallPassTypeId: 1, personHashIssuedTo: [STUDENT] };
  // Both calls use the same client and caller, without a new sign-in between them. The switch must
  // therefore be read for each call.
  setSettings({ PASS_TEACHERS_GRANT: false });
  await expect(createHallPass(request)).rejects.toMatchObject(DENIED);
  setSettings({ PASS_TEACHERS_GRANT: true });
  expect((await createHallPass(request)).hallPassIds).toHaveLength(1);
});

it('does not let the student switch open passes for others', async () => {
  const { createHallPass } = createClient(HallPassManager, signInAs(STUDENT).transport);
  // The student is one of the two recipients, so this also shows that a mixed request is refused
  // as a whole.
  const request = { hallPassTypeId: 1, personHashIssuedTo: [STUDENT, 'leila-haddad'] };
  await expect(createHallPass(request)).rejects.toMatchObject(DENIED);
});

it('follows the role settings, except for a role that can never have the right', async () => {
  const { school, transport, holds } = signInAs('helen-marchetti');
  const { setFeedPermittableRole } = createClient(SorlaRoles, transport);
  const kiosk = [...school.people.values()].find(({ role }) => role === 'KIOSK')!;
  // A function, because the tokens have to be issued again after the settings change. The result
  // keeps the order of this array.
  const posters = () =>
    [TEACHER, STUDENT, kiosk.hash].filter(hash => holds(hash, 'SORLA_CONTENT_MAIN_FEED'));
  expect(posters()).toEqual([TEACHER]);

  await setFeedPermittableRole({ roleType: 'TEACHER', feedPermittable: false });
  await setFeedPermittableRole({ roleType: 'STUDENT', feedPermittable: true });
  // The call itself succeeds for the kiosk role, yet the kiosk must not appear among the posters
  // below.
  await setFeedPermittableRole({ roleType: 'KIOSK', feedPermittable: true });
  expect(posters()).toEqual([STUDENT]);
});

it("grants to the members of an active list, unless a person's own override says no", async () => {
  const { school, transport, holds } = signInAs('helen-marchetti');
  const lists = createClient(MembershipListManager, transport);
  // The request names no list ID. The answer supplies the one that the next steps need.
  const { membershipList } = await lists.updateMembershipList({
    membershipList: { listType: 'POINTS_MANAGER', listActive: true },
  });
  await lists.addMembersToMembershipList({ listId: membershipList!.listId, personHash: [TEACHER] });
  expect([holds(TEACHER, 'POINTS_MANAGE'), holds(STUDENT, 'POINTS_MANAGE')]).toEqual([true, false]);

  // The override covers just one of the permissions that the list grants, so the other one must
  // remain.
  const permissionOverrides = { [Permission.POINTS_MANAGE]: false };
  school.people.set(TEACHER, { ...school.people.get(TEACHER)!, permissionOverrides });
  expect(holds(TEACHER, 'POINTS_MANAGE')).toBe(false);
  expect(holds(TEACHER, 'POINTS_VIEW_REPORTS')).toBe(true);

  // The teacher is still a member here. Switching the list off is enough to end what it grants.
  await lists.updateMembershipList({ membershipList: { ...membershipList!, listActive: false } });
  expect(holds(TEACHER, 'POINTS_VIEW_REPORTS')).toBe(false);
});

it('hides passes from a teacher on the no-grant list', () => {
  const { school, holds } = signInAs(TEACHER);
  // Shows that the teacher has the right at first, so that its loss below can only come from the
  // list.
  expect(holds(TEACHER, 'HALL_PASS_CREATE')).toBe(true);
  const lists = membershipLists(school);
  const list = [...lists.values()].find(({ listType }) => listType === 'NO_GRANT')!;
  // Replaces the list under the same ID with a copy whose only member is the teacher.
  lists.set(list.id, { ...list, members: [TEACHER] });
  expect(holds(TEACHER, 'HALL_PASS_CREATE')).toBe(false);
});

it('takes a deleted person off their lists', async () => {
  const { school, transport } = signInAs('helen-marchetti');
  // Gives the caller the permission to delete people through an override on their own record.
  const permissionOverrides = { [Permission.PEOPLE_DELETE]: true };
  const owner = school.people.get('helen-marchetti')!;
  school.people.set(owner.hash, { ...owner, permissionOverrides });
  const members = () => [...membershipLists(school).values()].flatMap(list => list.members);
  // Without this check, the test would also pass if the teacher had never been on a list.
  expect(members()).toContain(TEACHER);

  await createClient(PeopleManager, transport).deletePeople({ hash: [TEACHER] });
  expect(members()).not.toContain(TEACHER);
});

it('gives the right to upload videos to all roles for which a school cannot change it', () => {
  // Needs no services, since the test only reads the data with which a school starts.
  const { school } = testPlatform([]);
  const fixed = roles(school).filter(one => one.immutableVideoUploadPermittable);
  const without = fixed.filter(({ type }) => !roleSettings(school)[type]!.videoUploadPermittable);
  // Comparing the roles themselves, rather than their number, makes a failure show which ones lack
  // the right.
  expect(without).toEqual([]);
});
