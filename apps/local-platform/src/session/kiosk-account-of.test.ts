/*
 * Checks that a kiosk account follows the person who has set it up. Most tests sign a kiosk in
 * through `setUpKiosk`, look up a student by number as the kiosk, change the owner and look up
 * again with the same client. The second look-up shows whether the kiosk has other schools now,
 * goes on unchanged or has ended.
 */
import { Code, createClient } from '@connectrpc/connect';
import { expect, it } from 'vitest';
import { LoginManager } from '#generated/services/login_manager';
import { MembershipListManager } from '#generated/services/membership_list_manager';
import { PeopleAdminManager } from '#generated/services/people_admin_manager';
import { PeopleCollection } from '#generated/services/people_collection';
import { PeopleManager } from '#generated/services/people_manager';
import { membershipListManager } from '../membership-list/membership-list-manager.ts';
import { membershipLists } from '../membership-list/membership-lists.ts';
import { peopleAdminManager } from '../people/people-admin-manager.ts';
import { peopleCollection } from '../people/people-collection.ts';
import { storePerson } from '../people/people-events.ts';
import { peopleManager } from '../people/people-manager.ts';
import { visiblePeople } from '../people/visible-people.ts';
import type { School } from '../school.ts';
import { testPlatform } from '../test-platform.ts';
import { DEMO_KIOSK_PIN } from './accounts.ts';
import { kioskAccountOf } from './kiosk-account-of.ts';
import { loginManager } from './login-manager.ts';

const services = [
  loginManager,
  membershipListManager,
  peopleAdminManager,
  peopleCollection,
  peopleManager,
];

/**
 * Signs in a kiosk with its owner's credentials and returns a client that calls as the kiosk.
 * `prepare` has to run before the login, because the login copies the owner's groups and rights
 * into the kiosk account.
 */
async function setUpKiosk(owner: string, prepare?: (school: School) => unknown) {
  const { school, transportFor } = testPlatform(services, { caller: owner });
  prepare?.(school);
  const { email } = school.people.get(owner)!;
  const login = createClient(LoginManager, transportFor(owner));
  const { personViewMinimal } = await login.kioskLogin({ email, pin: DEMO_KIOSK_PIN });
  const kiosk = createClient(PeopleCollection, transportFor(personViewMinimal!.personHash));
  return { school, transportFor, kiosk, email };
}
type Kiosk = Awaited<ReturnType<typeof setUpKiosk>>;

it("serves its owner's schools of a district, also after a change", async () => {
  const OWNER = 'vincent-amari';
  const GROUPS = ['ridgeline-elementary', 'ridgeline-middle', 'ridgeline-high'];
  const { school, kiosk } = await setUpKiosk(OWNER, ({ people }) =>
    people.set(OWNER, { ...people.get(OWNER)!, parentGroup: [] }),
  );
  // Returns the groups in which the kiosk finds the first student. A miss gives an empty array
  // that `flat` removes, so a kiosk that serves only the second group gives
  // `['ridgeline-middle']`.
  const served = async () => {
    const found = GROUPS.map(async group => {
      const student = [...school.people.values()].find(
        one => one.studentId && one.parentGroup![0] === group,
      )!;
      const { person } = await kiosk.getPersonByStudentId({ studentId: student.studentId });
      return person?.personHash === student.hash ? group : [];
    });
    return (await Promise.all(found)).flat();
  };
  expect(await served()).toEqual(GROUPS);
  // The first change goes from the whole district to one school, the second from that school to
  // another. Both must take away what the kiosk served before.
  for (const group of GROUPS.slice(1)) {
    // The client stays the same throughout: the kiosk's hash is made of the school's id and the
    // owner's hash, which don't change.
    storePerson(school, { ...school.people.get(OWNER)!, role: 'TEACHER', parentGroup: [group] });
    expect(await served()).toEqual([group]);
  }
});

it('serves everybody in a Sorla that its owner only visits, as a super administrator', async () => {
  const OWNER = 'farid-nielsen';
  const { school, transport } = testPlatform(services, { caller: OWNER });
  storePerson(school, { ...school.people.get(OWNER)!, role: 'SUPERADMIN' });
  const visited = school.region.schools.find(one => one.hash === 'fairhollow-high-school')!;
  // The owner is looked up among the visited school's people below, so the visit has to come
  // first.
  await createClient(PeopleManager, transport).openSorla({ sorlaHash: visited.hash });
  const kiosk = kioskAccountOf(visited, visited.people.get(OWNER)!);
  // Setting up the kiosk has added it to the school's people, so it is itself part of the expected
  // number.
  expect(visiblePeople(visited, kiosk)).toHaveLength(visited.people.size);
});

it.each([
  ['their phone number changes', { phoneNumber: { newString: '(608) 555-0147' } }, true],
  ['they leave the list', undefined, false],
])('of a parent who manages hall passes: %s, and it goes on: %s', async (_, change, goesOn) => {
  const PARENT = 'karin-lindqvist';
  // The parent must be on the list before the kiosk login, which refuses people who may not manage
  // hall passes.
  const { kiosk, transportFor } = await setUpKiosk(PARENT, school => {
    const [list] = membershipLists(school).values();
    const managers = { ...list!, id: 9000, listType: 'HALL_PASS_MANAGER' as const };
    membershipLists(school).set(9000, { ...managers, members: [PARENT] });
  });
  // Gives true for an answer. A refusal rejects, which the last line of the test turns into false.
  const lookUp = () => kiosk.getPersonByStudentId({ studentId: '19931' }).then(() => true);
  expect(await lookUp()).toBe(true);
  const office = transportFor(OFFICE);
  if (change) {
    const update = { personHash: { value: PARENT }, ...change };
    await createClient(PeopleManager, office).updatePeople({ people: [update] });
  } else {
    const lists = createClient(MembershipListManager, office);
    await lists.removeMembersFromMembershipList({ listId: 9000, personHash: [PARENT] });
  }
  expect(await lookUp().catch(() => false)).toBe(goesOn);
});

/**
 * The test above may use `OFFICE` because its callback runs only after the whole module has been
 * evaluated.
 */
const [TEACHER, OFFICE] = ['clara-whitlock', 'helen-marchetti'];

it.each<[string, (kiosk: Kiosk) => Promise<unknown>]>([
  [
    'the office archives them',
    ({ transportFor }) =>
      createClient(PeopleManager, transportFor(OFFICE)).archivePeople({ hash: [TEACHER] }),
  ],
  [
    'they become a parent',
    ({ transportFor }) =>
      createClient(PeopleManager, transportFor(OFFICE)).updatePeople({
        people: [{ personHash: { value: TEACHER }, accountRoleType: { newString: 'PARENT' } }],
      }),
  ],
  [
    'they delete their account',
    ({ transportFor }) => createClient(PeopleManager, transportFor(TEACHER)).selfArchivePerson({}),
  ],
  [
    'an import archives them',
    async ({ transportFor, email }) => {
      const { archivePeopleBulk } = createClient(PeopleAdminManager, transportFor(OFFICE));
      // The answers are a stream, and the import is over when it ends. Each message in it would be
      // a refusal, so a single one fails the test.
      for await (const refusal of archivePeopleBulk({ email: [email] })) {
        expect(refusal).toBeUndefined();
      }
    },
  ],
])('ends with its owner when %s', async (_, archive) => {
  const setUp = await setUpKiosk(TEACHER);
  const lookUp = () => setUp.kiosk.getPersonByStudentId({ studentId: '19931' });
  // Without this look-up, a kiosk that never worked would pass the test too.
  expect((await lookUp()).person?.personHash).toBe('leila-haddad');
  await archive(setUp);
  // The owner may no longer set up a kiosk, so `followOwner` archives theirs, and its calls count
  // as not signed in.
  await expect(lookUp()).rejects.toMatchObject({ code: Code.Unauthenticated });
});
