import { createClient } from '@connectrpc/connect';
import { expect, it } from 'vitest';
import { StatusCode } from '#generated/common';
import { PeopleAdminManager } from '#generated/services/people_admin_manager';
import { PeopleManager } from '#generated/services/people_manager';
import { Profile } from '#generated/services/profile';
import { DEMO_PASSWORD, accounts } from '../session/accounts.ts';
import { testPlatform } from '../test-platform.ts';
import { peopleAdminManager } from './people-admin-manager.ts';
import { peopleManager } from './people-manager.ts';
import { profile } from './profile.ts';

const [OFFICE, SUPER_ADMIN, MIRA] = ['grace-thornbury', 'robin-vale', 'mira-solberg'] as const;
const EMAIL = 'mira.solberg@mapleridge.example';
const OTHER_EMAIL = 'mira@fairhollow.example';
const PASSWORD = 'Another-Pass-1';

function signInAs(caller: string, hash: string = MIRA) {
  const { school, transport } = testPlatform([peopleAdminManager, peopleManager, profile], {
    caller,
  });
  const people = createClient(PeopleManager, transport);
  const { updateProfile } = createClient(Profile, transport);
  return {
    school,
    people,
    admin: createClient(PeopleAdminManager, transport),
    update: (change: object) =>
      people.updatePeople({ people: [{ personHash: { value: hash }, ...change }] }),
    updateProfile: (change: object) => updateProfile({ personHash: hash, ...change }),
    readPin: async () => (await people.readPeople({ hash: [hash] })).people[0]!.identity!.pin,
  };
}
type Session = ReturnType<typeof signInAs>;

const newEmail = (newString: string) => ({ email: { newString } });
const newPassword = { password: { newString: PASSWORD } };
const ownPassword = { oldPassword: DEMO_PASSWORD, newPassword: PASSWORD };

// prettier-ignore
it.each<[string, string, boolean, (session: Session) => Promise<{ status: StatusCode }>]>([
  [OFFICE, 'password', false, ({ update }) => update(newPassword)],
  [OFFICE, 'address', false, ({ update }) => update(newEmail(OTHER_EMAIL))],
  [OFFICE, 'password in the profile', false, ({ updateProfile }) => updateProfile({ newPassword: PASSWORD })],
  [OFFICE, 'address in the profile', false, ({ updateProfile }) => updateProfile({ newEmail: OTHER_EMAIL })],
  [OFFICE, 'name beside the same address', true, ({ update }) => update({ ...newEmail(EMAIL), lastName: { newString: 'Sol' } })],
  [SUPER_ADMIN, 'password', true, ({ update }) => update(newPassword)],
  [MIRA, 'own password', true, ({ updateProfile }) => updateProfile(ownPassword)],
])('%s changes the %s of a member of two schools: %s', async (caller, _, isAllowed, change) => {
  const session = signInAs(caller);
  const { region, people } = session.school;
  const account = () => [accounts(region).accountOf(MIRA).password, people.get(MIRA)!.email];
  expect((await change(session)).status).toBe(isAllowed ? StatusCode.OK : StatusCode.ERROR);
  if (!isAllowed) expect(account()).toEqual([DEMO_PASSWORD, EMAIL]);
});

it('lets the office change the address of somebody who has left all other schools', async () => {
  const { school, update } = signInAs(OFFICE);
  for (const { people } of school.region.schools.filter(one => one !== school)) {
    const mira = people.get(MIRA);
    if (mira) people.set(MIRA, { ...mira, isArchived: true });
  }
  expect((await update(newEmail(OTHER_EMAIL))).status).toBe(StatusCode.OK);
});

it('opens the account by a new address only, in all schools', async () => {
  const { school, updateProfile } = signInAs(MIRA);
  await updateProfile({ newEmail: OTHER_EMAIL });
  const { findByEmail } = accounts(school.region);
  expect([findByEmail(EMAIL), findByEmail(OTHER_EMAIL)]).toEqual([undefined, MIRA]);
});

it('hides the PIN from the office, because an invited person opens the account with it', async () => {
  expect(await signInAs(OFFICE).readPin()).toBe(0);
  expect(await signInAs(SUPER_ADMIN).readPin()).toBeGreaterThan(0);
});

const [MANAGER, DISTRICT_OWNER, COLLEAGUE] = ['bettina-krause', 'vincent-amari', 'farid-nielsen'];

/** The colleague works in the manager's school and, if `isShared`, in another one. */
function signInAtDistrict(caller: string, isShared: boolean) {
  const session = signInAs(caller, COLLEAGUE);
  const { people } = session.school;
  const parentGroup = ['ridgeline-high', ...(isShared ? ['ridgeline-middle'] : [])];
  people.set(COLLEAGUE, { ...people.get(COLLEAGUE)!, parentGroup });
  return session;
}

const newRole = (newString: string) => ({ accountRoleType: { newString } });

it.each([
  ['password', false, newPassword],
  ['address', false, newEmail(OTHER_EMAIL)],
  ['role', false, newRole('STAFF')],
  ['state', false, { active: { newBool: false } }],
  ['name beside the same role', true, { ...newRole('TEACHER'), lastName: { newString: 'Sol' } }],
])(
  'the manager of one school changes the %s of somebody who works in two: %s',
  async (_, isAllowed, change) => {
    const reasonFor = async (caller: string, isShared: boolean) =>
      (await signInAtDistrict(caller, isShared).update(change)).reason.map(one => one.message);
    const refusal =
      'This person also belongs to another school, so only the district can change this';
    expect(await reasonFor(MANAGER, true)).toEqual(isAllowed ? [] : [refusal]);
    expect(await reasonFor(MANAGER, false)).toEqual([]);
    expect(await reasonFor(DISTRICT_OWNER, true)).toEqual([]);
  },
);

it('lets one school of a district archive only those who work nowhere else', async () => {
  const session = signInAtDistrict(MANAGER, true);
  const { people } = session.school;
  const hash = [...people.values()].find(
    one =>
      one.role === 'TEACHER' &&
      String(one.parentGroup) === 'ridgeline-high' &&
      one.hash !== COLLEAGUE,
  )!.hash;
  await expect(session.people.archivePeople({ hash: [COLLEAGUE, hash] })).rejects.toThrow(
    'Farid Nielsen also belongs to another school, so only the district can change this',
  );
  const { email } = people.get(COLLEAGUE)!;
  const answers = [];
  for await (const one of session.admin.archivePeopleBulk({ email: [email] })) answers.push(one);
  expect(answers[0]!.error!.message).toMatch(/^This person also belongs to another school/);

  const sync = session.admin.syncPeopleBulk({ archivePeople: true, useRole: 'TEACHER' });
  const missing = [];
  for await (const one of sync)
    missing.push(...one.archivePeople.map(({ personHash }) => personHash));
  expect([missing.includes(hash), missing.includes(COLLEAGUE)]).toEqual([true, false]);
  await session.people.archivePeople({ hash: [hash] });
  expect([hash, COLLEAGUE].map(one => people.get(one)!.isArchived)).toEqual([true, false]);
});

it('shows the manager of one school only the PINs of those who work nowhere else', async () => {
  expect(await signInAtDistrict(MANAGER, false).readPin()).toBeGreaterThan(0);
  expect(await signInAtDistrict(MANAGER, true).readPin()).toBe(0);
});
