import { createClient } from '@connectrpc/connect';
import { expect, it } from 'vitest';
import { StatusCode } from '#generated/common';
import { PeopleManager } from '#generated/services/people_manager';
import { Profile } from '#generated/services/profile';
import { DEMO_PASSWORD, accounts } from '../session/accounts.ts';
import { testPlatform } from '../test-platform.ts';
import { peopleManager } from './people-manager.ts';
import { profile } from './profile.ts';

const [OFFICE, SUPER_ADMIN, MIRA] = ['grace-thornbury', 'robin-vale', 'mira-solberg'] as const;
const EMAIL = 'mira.solberg@mapleridge.example';
const OTHER_EMAIL = 'mira@fairhollow.example';
const PASSWORD = 'Another-Pass-1';

function signInAs(caller: string) {
  const { school, transport } = testPlatform([peopleManager, profile], { caller });
  const people = createClient(PeopleManager, transport);
  const { updateProfile } = createClient(Profile, transport);
  return {
    school,
    update: (change: object) =>
      people.updatePeople({ people: [{ personHash: { value: MIRA }, ...change }] }),
    updateProfile: (change: object) => updateProfile({ personHash: MIRA, ...change }),
    readPin: async () => (await people.readPeople({ hash: [MIRA] })).people[0]!.identity!.pin,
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
  expect([findByEmail(EMAIL), findByEmail(OTHER_EMAIL)?.hash]).toEqual([undefined, MIRA]);
});

it('hides the PIN from the office, because an invited person opens the account with it', async () => {
  expect(await signInAs(OFFICE).readPin()).toBe(0);
  expect(await signInAs(SUPER_ADMIN).readPin()).toBeGreaterThan(0);
});
