/*
 * Tests signing in and joining with all services loaded, mainly where accounts and addresses come
 * apart: inactive people, corrected or reused addresses, linked identities and capitals. Each test
 * gets its own platform from `signInAs`, changes people through the services or directly in the
 * school's map, and then signs in to see whom the platform recognizes. The order of steps matters,
 * since links and PINs depend on who had an address at the time.
 */
import { Code, createClient } from '@connectrpc/connect';
import { expect, it } from 'vitest';
import { StatusCode } from '#generated/common';
import { LandingManager } from '#generated/services/landing_manager';
import { LoginManager } from '#generated/services/login_manager';
import { PeopleCollection } from '#generated/services/people_collection';
import { PeopleManager } from '#generated/services/people_manager';
import { Profile } from '#generated/services/profile';
import { joinCode } from '../landing/join-code.ts';
import { loadServices } from '../load-services.ts';
import { personFiles } from '../people/person-files.ts';
import { testPlatform } from '../test-platform.ts';
import { writeToken } from '../tokens.ts';
import { DEMO_KIOSK_PIN, DEMO_PASSWORD, accounts } from './accounts.ts';

const services = await loadServices();
const [OFFICE, TEACHER, STUDENT] = ['helen-marchetti', 'clara-whitlock', 'theo-lindqvist'] as const;

function signInAs(caller: string) {
  const { school, transport, transportFor } = testPlatform(services, { caller });
  const { updatePeople } = createClient(PeopleManager, transport);
  return {
    school,
    transportFor,
    login: createClient(LoginManager, transport),
    accounts: accounts(school.region),
    // Reads the map at each call, because a change stores a new object and an earlier one would be
    // out of date.
    person: (hash: string) => school.people.get(hash)!,
    update: (hash: string, change: object) =>
      updatePeople({ people: [{ personHash: { value: hash }, ...change }] }),
  };
}

const inactive = { active: { newBool: false } };
const newEmail = (newString: string) => ({ email: { newString } });
/**
 * Makes a token as another service would give it. `findBySso` joins provider and address to the
 * identity, such as `google:` followed by the address, and keeps capitals.
 */
const google = (email: string) =>
  writeToken({ sso: { provider: 'google', email, firstName: '', lastName: '' } });

it('closes an inactive account, but not the kiosk that its owner has set up', async () => {
  const { login, person, transportFor, update } = signInAs(OFFICE);
  const { email } = person(TEACHER);
  const credentials = { email, password: DEMO_PASSWORD };
  // The kiosk must be signed in while its owner is active, since the same login is refused further
  // down.
  const kiosk = await login.kioskLogin({ email, pin: DEMO_KIOSK_PIN });
  const lookUpAs = (hash: string) =>
    createClient(PeopleCollection, transportFor(hash)).getPersonByStudentId({ studentId: '19931' });
  expect((await login.login(credentials)).status).toBe(StatusCode.OK);

  expect((await update(TEACHER, inactive)).status).toBe(StatusCode.OK);
  // An inactive person gets an error status from each of these, not an exception.
  for (const answer of [
    await login.login(credentials),
    await login.kioskLogin({ email, pin: DEMO_KIOSK_PIN }),
    await login.validate({ identityToken: google(email) }),
    await login.forgotPassword({ email }),
  ])
    expect(answer.status).toBe(StatusCode.ERROR);
  await expect(lookUpAs(TEACHER)).rejects.toMatchObject({ code: Code.Unauthenticated });
  // `followOwner` asks only whether the owner is archived and may manage hall passes, so
  // inactivity doesn't end the kiosk.
  expect((await lookUpAs(kiosk.personViewMinimal!.personHash)).person).toBeDefined();

  await update(TEACHER, { active: { newBool: true } });
  expect((await login.login(credentials)).status).toBe(StatusCode.OK);
});

it('lets nobody make their own account inactive', async () => {
  const { update } = signInAs(OFFICE);
  expect((await update(OFFICE, inactive)).status).toBe(StatusCode.ERROR);
});

it('moves somebody who is inactive at one school to their other one, but not unawares', async () => {
  const { school, login, person, transportFor } = signInAs('mira-solberg');
  const mira = person('mira-solberg');
  const credentials = { email: mira.email, password: DEMO_PASSWORD };
  await login.login(credentials);
  // This changes only one of the two memberships. The other school still has her as active.
  school.people.set(mira.hash, { ...mira, isInactive: true });

  // The same client is refused before the new login and accepted after it: she is moved to the
  // other school only by signing in, not in the middle of her work.
  const { getRoles } = createClient(PeopleManager, transportFor(mira.hash));
  await expect(getRoles({})).rejects.toMatchObject({ code: Code.Unauthenticated });
  const { sorlaInfo, userSorlas } = await login.login(credentials);
  expect(sorlaInfo!.sorlaHash).not.toBe(school.hash);
  expect(userSorlas.map(({ sorlaHash }) => sorlaHash)).not.toContain(school.hash);
  await expect(getRoles({})).resolves.toBeDefined();
});

it.each<[string, (session: ReturnType<typeof signInAs>) => Promise<unknown>]>([
  ['the office', ({ update }) => update(STUDENT, newEmail('theo@mail.example'))],
  [
    'the profile',
    ({ transportFor }) =>
      createClient(Profile, transportFor(OFFICE)).updateProfile({
        personHash: STUDENT,
        newEmail: 'theo@mail.example',
      }),
  ],
])('ends the invitation to an address that %s has corrected', async (_, correct) => {
  const session = signInAs(OFFICE);
  const { accounts: known, school, person } = session;
  school.people.set(STUDENT, { ...person(STUDENT), isRegistered: false });
  // Both are created before the correction, so that there is something to end.
  const [pin, link] = [known.pinOf(STUDENT), known.createResetToken(STUDENT)];
  expect(known.findByPin(pin)).toBe(STUDENT);

  await correct(session);
  expect([known.findByPin(pin), known.findByResetToken(link)]).toEqual([undefined, undefined]);
  // `endInvitation` forgets the PIN in both directions, so `pinOf` draws a new one here, and that
  // one works.
  expect(known.findByPin(known.pinOf(STUDENT))).toBe(STUDENT);
  expect(person(STUDENT).email).toBe('theo@mail.example');
});

it('knows the linked account of somebody whose address changes before they sign in', async () => {
  const { login, person, update } = signInAs(OFFICE);
  const { email } = person('dele-adeyemi');
  await update('dele-adeyemi', newEmail('dele@mail.example'));
  // The token still has the old address, which nobody holds now. The person is found by the
  // identity that was linked to their account from the start.
  const { personViewMinimal } = await login.validate({ identityToken: google(email) });
  expect(personViewMinimal?.personHash).toBe('dele-adeyemi');
});

it('gives the account of a given-up address to nobody who gets that address', async () => {
  const { login, person, school, update } = signInAs(OFFICE);
  const { email } = person(TEACHER);
  const signIn = async () =>
    (await login.validate({ identityToken: google(email) })).personViewMinimal?.personHash;
  // From here on the identity belongs to the teacher, whatever happens to the address.
  accounts(school.region).link(TEACHER, `google:${email}`);
  await update(TEACHER, newEmail('clara@mail.example'));
  expect(await signIn()).toBe(TEACHER);

  school.people.set(STUDENT, { ...person(STUDENT), isRegistered: false });
  // The student now holds the address but hasn't registered. The holder comes before the identity,
  // so the sign-in finds the student, refuses them and doesn't fall back to the teacher.
  await update(STUDENT, newEmail(email));
  expect(await signIn()).toBeUndefined();
  // With the student archived, nobody holds the address, but `hasLeft` still keeps the identity
  // from leading to the teacher.
  school.people.set(STUDENT, { ...person(STUDENT), isArchived: true });
  expect(await signIn()).toBeUndefined();
  school.people.set(STUDENT, { ...person(STUDENT), isArchived: false });
  // The change of address has ended any earlier PIN, so it is fetched only now.
  const pin = accounts(school.region).pinOf(STUDENT);
  const choice = { case: 'pin', value: pin } as const;
  await login.createAccount({ choice, email, detachedSsoIdToken: google(email) });
  // Once the address is free again, only the identity can decide. It leads to the student, so
  // joining must have taken it from the teacher.
  await update(STUDENT, newEmail('theo@mail.example'));
  expect(await signIn()).toBe(STUDENT);
});

// `findByEmail` trims the address and lowers its case, so the capitals and the leading space below
// still lead to the invited student.
it('lets people join whose address was typed in capitals, and keeps their phone number', async () => {
  const { login, person, school } = signInAs(OFFICE);
  school.people.set(STUDENT, { ...person(STUDENT), isRegistered: false });
  const password = 'Another-Pass-1';
  const invited = await login.createAccount({
    choice: { case: 'pin', value: accounts(school.region).pinOf(STUDENT) },
    email: ` ${person(STUDENT).email.toUpperCase()}`,
    password,
  });
  expect(invited.personViewMinimal?.personHash).toBe(STUDENT);

  const { personViewMinimal } = await login.createAccount({
    choice: { case: 'sorlaInviteCode', value: joinCode(school) },
    email: 'Ada.Quill@mail.example',
    firstName: 'Ada',
    lastName: 'Quill',
    phoneNumber: '(608) 555-0147',
    password,
  });
  const ada = person(personViewMinimal!.personHash);
  // The phone number is in the school's files on people, not in the person's own record.
  expect(personFiles(school).fileOf(ada).phoneNumber).toBe('(608) 555-0147');
});

it('founds a Sorla for somebody whose identity has capitals in its address', async () => {
  const { login, transportFor } = signInAs(OFFICE);
  const email = 'Ada.Quill@mail.example';
  const answers = createClient(LandingManager, transportFor(OFFICE)).createSorla({
    creator: { firstName: 'Ada', lastName: 'Quill', email, phone: '' },
    sorlaDetails: { name: 'Sunny Hill', placeId: 'place' },
    creatorUserCreds: { case: 'ssoCreds', value: { detachedSsoIdToken: google(email) } },
  });
  // Reading the stream to its end waits until the Sorla has been founded, which the sign-in below
  // relies on.
  for await (const answer of answers) expect(answer).toBeDefined();
  expect((await login.validate({ identityToken: google(email) })).status).toBe(StatusCode.OK);
});

it('signs in somebody with a private address, though others without one have left', async () => {
  const { accounts: known, login, person, school } = signInAs(OFFICE);
  known.link(TEACHER, 'google:');
  // Somebody who left without an address must not count as the former holder of the teacher's, or
  // `findBySso` would refuse the teacher.
  school.people.set(STUDENT, { ...person(STUDENT), email: '', isArchived: true });
  const { personViewMinimal } = await login.validate({ identityToken: google('') });
  expect(personViewMinimal?.personHash).toBe(TEACHER);
});
