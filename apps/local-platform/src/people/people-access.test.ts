/*
 * Checks what callers with different roles may read and change, through the same clients that an
 * app would use. Each test signs in as one person, makes calls, and compares either the error
 * code, the fields that come back empty, or the stored records. Refusals take several forms here:
 * a rejected call, an error status in a normal answer, an empty list or a blanked field. A test
 * has to look for the form that its method uses.
 */
import { Code, ConnectError, createClient } from '@connectrpc/connect';
import { expect, it } from 'vitest';
import type { MembershipListType } from '#domain/membership-list/membership-list-type.ts';
import { Permission } from '#domain/role/permission.ts';
import { StatusCode } from '#generated/common';
import { LoginManager } from '#generated/services/login_manager';
import { PeopleCollection } from '#generated/services/people_collection';
import { PeopleManager } from '#generated/services/people_manager';
import { PermissionOverrideManager } from '#generated/services/permission_override_manager';
import { UserPreferences } from '#generated/services/user_preferences';
import { membershipLists } from '../membership-list/membership-lists.ts';
import { accounts } from '../session/accounts.ts';
import { loginManager } from '../session/login-manager.ts';
import { testPlatform } from '../test-platform.ts';
import { peopleCollection } from './people-collection.ts';
import { peopleManager } from './people-manager.ts';
import { permissionOverrideManager } from '../roles/permission-override-manager.ts';
import { userPreferences } from '../session/user-preferences.ts';

/**
 * Opens a test platform on which all five clients act as the same caller. The school is returned
 * too, so that tests can prepare records and inspect them without any access checks.
 */
function signInAs(caller: string) {
  const services = [
    loginManager,
    peopleCollection,
    peopleManager,
    permissionOverrideManager,
    userPreferences,
  ];
  const { transport, school } = testPlatform(services, { caller });
  return {
    school,
    login: createClient(LoginManager, transport),
    people: createClient(PeopleManager, transport),
    collection: createClient(PeopleCollection, transport),
    overrides: createClient(PermissionOverrideManager, transport),
    preferences: createClient(UserPreferences, transport),
  };
}
type Session = ReturnType<typeof signInAs>;

/**
 * Gives undefined for a call that succeeds, so a call that is wrongly allowed fails the comparison
 * instead of passing unnoticed.
 */
const codeOf = (call: Promise<unknown>) =>
  call.then(
    () => undefined,
    (error: unknown) => ConnectError.from(error).code,
  );
const hash = ['leila-haddad'];
const invited = {
  firstName: 'Lucía',
  lastName: 'Ferreira',
  email: 'lucia.ferreira@mapleridge.example',
};
/**
 * Switches a permission off. Ravi tries this on the owner, who would lose the right to send text
 * messages.
 */
const sms = { permission: Permission.CONTENT_SMS_MESSAGE_CREATE, permissionOverride: false };

// Each row names the caller, completes the test's title, and makes one call that must be rejected
// as a whole.
it.each<[string, string, (session: Session) => Promise<unknown>]>([
  ['theo-lindqvist', 'reads a record', ({ people }) => people.readPeople({ hash })],
  ['theo-lindqvist', 'lists everybody', ({ collection }) => collection.getPeopleForSelector({})],
  ['theo-lindqvist', 'reads teams', ({ people }) => people.getTeams({ personHash: hash[0]! })],
  ['clara-whitlock', 'adds people', ({ people }) => people.createPeople({})],
  ['clara-whitlock', 'archives people', ({ people }) => people.archivePeople({ hash })],
  ['helen-marchetti', 'deletes people', ({ people }) => people.deletePeople({ hash })],
  [
    'theo-lindqvist',
    'asks for the PIN of an invited person',
    ({ login, school }) => login.retrievePin({ sorla: school.hash, ...invited }),
  ],
  [
    'ravi-menon',
    "takes the owner's right",
    ({ overrides }) => overrides.setPermissionOverride({ personHash: 'helen-marchetti', ...sms }),
  ],
])('refuses when %s %s', async (caller, _, call) => {
  expect(await codeOf(call(signInAs(caller)))).toBe(Code.PermissionDenied);
});

it.each([
  ['helen-marchetti', true],
  ['clara-whitlock', false],
])('shows %s the PIN that opens an account: %s', async (caller, isShown) => {
  const { people } = await signInAs(caller).people.readPeople({ hash: ['lucia-ferreira'] });
  // `managedPerson` sends 0 for a PIN that the caller may not see, which becomes false here.
  expect(!!people[0]!.identity!.pin).toBe(isShown);
});

// The record itself isn't refused: everybody here gets the first name, and only the ID number and
// grade are blanked.
it.each([
  ['clara-whitlock', '19931', '8'],
  ['hall-kiosk', '', ''],
  ['theo-lindqvist', '', ''],
])("shows %s a student's ID '%s' and grade '%s'", async (caller, studentId, grade) => {
  const { person } = await signInAs(caller).collection.getPerson({ hash });
  expect(person).toMatchObject([{ firstName: 'Leila', studentId, grade }]);
});

// Whoever knows the exact ID number gets the full record, although the same kiosk gets a blank
// number and grade when it asks by hash. The two ways of listing people differ: by role the answer
// is empty, while the selector rejects the call.
it('gives a kiosk the record of one student by their ID number, and no others', async () => {
  const { collection } = signInAs('hall-kiosk');
  const { person } = await collection.getPersonByStudentId({ studentId: '19931' });
  expect(person).toMatchObject({ personHash: hash[0], studentId: '19931', grade: '8' });
  const role = ['STUDENT', 'PARENT'];
  expect((await collection.getPeopleByRoles({ role })).person).toEqual([]);
  expect(await codeOf(collection.getPeopleForSelector({}))).toBe(Code.PermissionDenied);
});

it.each<MembershipListType>([
  'HALL_PASS_MANAGER',
  'CHECKIN_MANAGER',
  'FLEX_MANAGER',
  'POINTS_MANAGER',
  'ID_MANAGER',
])('lets a student on the list %s choose people by name', async listType => {
  const { collection, school } = signInAs('theo-lindqvist');
  // An existing list supplies the remaining fields. Its copy is stored under 1 with the type to
  // test and Theo as its only member, which is what gives a student access to the selector.
  const [list] = membershipLists(school).values();
  membershipLists(school).set(1, { ...list!, listType, members: ['theo-lindqvist'] });
  const { people } = await collection.getPeopleForSelector({ keywords: 'leila haddad' });
  expect(people).toMatchObject([{ firstName: 'Leila', studentId: '', grade: '', email: '' }]);
  // 19931 is Leila's ID number. It must find nobody, because a match would confirm a number that
  // the answer above leaves blank.
  expect((await collection.getPeopleForSelector({ keywords: '19931' })).people).toEqual([]);
});

it.each([
  ['become an owner', { accountRoleType: { newString: 'OWNER' } }],
  ['join another school', { newParentGroups: ['ridgeline-middle'] }],
  ['leave her school', { removeParentGroups: ['ridgeline-high'] }],
])('does not let the manager of one school %s', async (_, change) => {
  const { people, school } = signInAs('bettina-krause');
  const before = school.people.get('bettina-krause');
  const update = { personHash: { value: 'bettina-krause' }, ...change };
  expect((await people.updatePeople({ people: [update] })).status).toBe(StatusCode.ERROR);
  // `toBe` asks for the very same object, so the test would notice even a record that was written
  // back with equal values.
  expect(school.people.get('bettina-krause')).toBe(before);
});

// The order of the changes matters. Leila gives up her address first, Theo can then take it, and
// Mei's request for it comes too late.
it('lets one call pass an address on, but gives it to only one person', async () => {
  const { people, school } = signInAs('helen-marchetti');
  const { email } = school.people.get('leila-haddad')!;
  const changes = [
    ['leila-haddad', 'leila@mail.example'],
    ['theo-lindqvist', email],
    ['mei-tanaka', email],
  ] as const;
  const { reason } = await people.updatePeople({
    people: changes.map(([value, newString]) => ({ personHash: { value }, email: { newString } })),
  });
  // The array has to match in length as well, so exactly one of the three changes was refused.
  expect(reason).toMatchObject([{ message: 'This email address belongs to another person' }]);
  expect(school.people.get('theo-lindqvist')!.email).toBe(email);
});

// Neither address is in use before the call, so the second person must be compared with the one
// just added. Anna comes first and is the only one in the answer.
it('adds only one of two people with the same address', async () => {
  const { people } = signInAs('helen-marchetti');
  const named = (firstName: string) => ({
    identity: { firstName, lastName: 'New', emailAddress: 'family@home.example' },
    accountRoleType: 'STUDENT',
  });
  const answer = await people.createPeople({ people: ['Anna', 'Ben'].map(named) });
  expect(answer.people.map(({ identity }) => identity!.firstName)).toEqual(['Anna']);
});

it('keeps the IDs of other schools from the manager of one', async () => {
  const { collection, school } = signInAs('bettina-krause');
  // Picks somebody from the other school who has an ID number, because a person without one would
  // make the blank value below meaningless.
  const { hash, studentId } = [...school.people.values()].find(
    one => one.studentId && one.parentGroup![0] === 'ridgeline-middle',
  )!;
  // A search by the ID number finds nobody, while a request by hash finds the person but leaves
  // the number blank.
  expect((await collection.getPersonByStudentId({ studentId })).person).toBeUndefined();
  expect((await collection.getPerson({ hash: [hash] })).person[0]!.studentId).toBe('');
});

it('lists by role only the people of the own school, and the owners of the district', async () => {
  const { collection, school } = signInAs('bettina-krause');
  const holdersOf = async (role: string) =>
    (await collection.getPeopleByRoles({ role: [role] })).person.map(({ personHash }) =>
      school.people.get(personHash)!,
    );
  const teachers = await holdersOf('TEACHER');
  expect([...new Set(teachers.flatMap(one => one.parentGroup))]).toEqual(['ridgeline-high']);

  // The owner is moved to the other school first, so that only the role can explain why the
  // manager still sees them.
  const owner = [...school.people.values()].find(({ role }) => role === 'OWNER')!;
  school.people.set(owner.hash, { ...owner, parentGroup: ['ridgeline-middle'] });
  expect((await holdersOf('OWNER')).map(({ hash }) => hash)).toContain(owner.hash);
});

it('shows staff addresses to everybody who may mail them reports', async () => {
  const teachersFor = async (caller: string) =>
    (await signInAs(caller).collection.getPeopleByRoles({ role: ['TEACHER'] })).person;
  for (const { email } of await teachersFor('judith-sandoval')) expect(email).not.toBe('');
  for (const { email } of await teachersFor('theo-lindqvist')) expect(email).toBe('');
});

// All callers ask for the same four roles. Roles they may not list are left out silently, without
// an error. The result is sorted, so the expected roles must be in alphabetical order.
it.each([
  ['theo-lindqvist', ['STAFF', 'TEACHER']],
  ['karin-lindqvist', ['STAFF', 'TEACHER']],
  ['clara-whitlock', ['PARENT', 'STAFF', 'STUDENT', 'TEACHER']],
])('lists for %s only the people of these roles: %j', async (caller, roles) => {
  const role = ['STUDENT', 'PARENT', 'TEACHER', 'STAFF'];
  const { person } = await signInAs(caller).collection.getPeopleByRoles({ role });
  expect([...new Set(person.map(({ roleType }) => roleType))].sort()).toEqual(roles);
});

it.each(['helen-marchetti', 'hall-kiosk'])('keeps %s from archiving themselves', async caller => {
  const { people, school } = signInAs(caller);
  const { status } = await people.selfArchivePerson({});
  // This refusal is a status in a normal answer, so the stored record is checked as well.
  expect(status).toBe(StatusCode.INSUFFICIENT_PERMISSIONS);
  expect(school.people.get(caller)!.isArchived).toBeFalsy();
});

it('answers an archived person no more, and knows their PIN no more', async () => {
  const { people, preferences, school } = signInAs('theo-lindqvist');
  // Both functions are taken before the person leaves but called afterwards, so they must notice
  // the change. The client stays the same too, and its next call is no longer accepted.
  const { pinOf, findByPin } = accounts(school.region);
  await people.selfArchivePerson({});
  expect(await codeOf(preferences.get({}))).toBe(Code.Unauthenticated);
  expect(findByPin(pinOf('theo-lindqvist'))).toBeUndefined();
});

// The same text can give different results: '19877' finds the student for Helen but not for Theo,
// who can search by name only.
it.each([
  ['theo-lindqvist', 'ferreira', true],
  ['theo-lindqvist', '19877', false],
  ['theo-lindqvist', 'lucia.ferreira@', false],
  ['helen-marchetti', '19877', true],
  ['helen-marchetti', 'lucia.ferreira@', true],
])('lets %s find a student by "%s": %s', async (caller, filter, isFound) => {
  const hashes = [];
  for await (const { person } of signInAs(caller).collection.searchPeopleCollection({ filter })) {
    hashes.push(person?.personHash);
  }
  expect(hashes.includes('lucia-ferreira')).toBe(isFound);
});
