/*
 * Checks what happens to somebody's open page and next sign-in when their record in one school
 * changes. Each test builds its own world with `open`, so changes don't carry over. In the two
 * tables, the person first opens Fairhollow, then the row's event happens, and `stateOf` collects
 * the result through real service calls. The expected values follow the rule that the school
 * opened last comes first, as long as the person may still work there.
 */
import { Code, ConnectError, createClient } from '@connectrpc/connect';
import { expect, it } from 'vitest';
import type { SorlaRoleType } from '#domain/role/sorla-role-type.ts';
import { StatusCode } from '#generated/common';
import { LoginManager } from '#generated/services/login_manager';
import { PeopleManager } from '#generated/services/people_manager';
import { SorlaManager } from '#generated/services/sorla_manager';
import { loadServices } from './load-services.ts';
import { storePerson } from './people/people-events.ts';
import { DEMO_KIOSK_PIN, DEMO_PASSWORD } from './session/accounts.ts';
import { testPlatform } from './test-platform.ts';

const services = await loadServices();
const [MAPLE, FAIRHOLLOW] = ['maple-ridge-middle-school', 'fairhollow-high-school'];
const RIDGELINE = 'ridgeline-school-district';
const [MIRA, ROBIN, COLLEAGUE] = ['mira-solberg', 'robin-vale', 'helen-marchetti'];

/**
 * Mira teaches at Maple Ridge and is a parent at Fairhollow. Robin belongs to Maple Ridge as a super
 * administrator, like their colleague.
 */
function open() {
  const { school, transportFor } = testPlatform(services, { caller: ROBIN });
  const { region } = school;
  const schoolOf = (hash: string) => region.schools.find(one => one.hash === hash)!;
  // Replaces a record with a changed copy. The person must already have one in that school, and
  // leaving out the last argument also brings an archived record back.
  const give = (sorla: string, hash: string, role: SorlaRoleType, isArchived = false) =>
    storePerson(schoolOf(sorla), { ...schoolOf(sorla).people.get(hash)!, role, isArchived });
  give(MAPLE, COLLEAGUE, 'SUPERADMIN');
  give(FAIRHOLLOW, MIRA, 'PARENT');
  // This archived record must stay without effect: no row expects this school among those that
  // Mira may open.
  give('fairhollow-teaching-days', MIRA, 'ATTENDEE', true);

  const as = (hash: string) => createClient(PeopleManager, transportFor(hash));
  const login = createClient(LoginManager, transportFor(ROBIN));
  // Resolves to false for any status but OK, and rejects if the call itself fails, so callers that
  // expect a refusal have to catch it.
  const openSorla = async (hash: string, sorlaHash: string) =>
    (await as(hash).openSorla({ sorlaHash })).status === StatusCode.OK;
  /** Changes a person as the colleague, who has that Sorla open. */
  const from = async (sorla: string, personHash: string, change: object) => {
    await openSorla(COLLEAGUE, sorla);
    const update = { personHash: { value: personHash }, ...change };
    // A refused change doesn't throw but comes back as a reason. The result is undefined if there
    // is none.
    return (await as(COLLEAGUE).updatePeople({ people: [update] })).reason[0]?.message;
  };
  return {
    school,
    openSorla,
    from,
    archiveFrom: async (sorla: string, hash: string) => {
      await openSorla(COLLEAGUE, sorla);
      await as(COLLEAGUE).archivePeople({ hash: [hash] });
    },
    // Unlike the helpers above, this doesn't open a school first, so the colleague acts from
    // wherever they are.
    deleteSorla: (hash: string) =>
      createClient(SorlaManager, transportFor(COLLEAGUE)).deleteSorlas({ hash: [hash] }),
    // Writes the record directly, without a call by the colleague.
    makeInactive: (sorla: string, hash: string) =>
      storePerson(schoolOf(sorla), { ...schoolOf(sorla).people.get(hash)!, isInactive: true }),
    /** What somebody can do who goes on in an open page, and then signs in again. */
    async stateOf(hash: string) {
      const { email } = school.people.get(hash)!;
      // Only `Unauthenticated` means that the session has ended. Any other error still counts as
      // going on. This runs before the sign-ins below, so that they can't influence it.
      const goesOn = await as(hash)
        .getRoles({})
        .then(() => true)
        .catch((error: unknown) => ConnectError.from(error).code !== Code.Unauthenticated);
      const { sorlaInfo, userSorlas, accountRoleType } = await login.login({
        email,
        password: DEMO_PASSWORD,
      });
      const kiosk = await login.kioskLogin({ email, pin: DEMO_KIOSK_PIN });
      // A missing role becomes undefined, so that a row can expect `NONE` for it.
      return {
        goesOn,
        signsInTo: sorlaInfo?.sorlaHash,
        role: accountRoleType || undefined,
        sorlas: userSorlas.map(one => one.sorlaHash),
        kiosk: kiosk.sorlaInfo?.sorlaHash,
      };
    },
  };
}
/**
 * The rows are built before any world exists, so their events are functions that receive it later.
 */
type World = ReturnType<typeof open>;

const newRole = (newString: string) => ({ accountRoleType: { newString } });
/**
 * Arrays are compared in order, so `BOTH` also demands that Maple Ridge comes first in the list,
 * even while Fairhollow is the open school.
 */
const [NONE, BOTH] = [undefined, [MAPLE, FAIRHOLLOW]];

// prettier-ignore
it.each<[string, (world: World) => unknown, boolean, string | undefined, string[], string | undefined]>([
  // While she has Fairhollow open             …  she goes on, signs in to, may open, has her kiosk at
  ['nothing happens', () => NONE, true, FAIRHOLLOW, BOTH, MAPLE],
  ['Maple Ridge archives her', world => world.archiveFrom(MAPLE, MIRA), true, FAIRHOLLOW, [FAIRHOLLOW], NONE],
  ['Fairhollow archives her', world => world.archiveFrom(FAIRHOLLOW, MIRA), false, MAPLE, [MAPLE], MAPLE],
  ['Maple Ridge makes her inactive', world => world.makeInactive(MAPLE, MIRA), true, FAIRHOLLOW, [FAIRHOLLOW], NONE],
  ['Fairhollow makes her inactive', world => world.makeInactive(FAIRHOLLOW, MIRA), false, MAPLE, [MAPLE], MAPLE],
  ['Fairhollow is deleted', world => world.deleteSorla(FAIRHOLLOW), false, MAPLE, [MAPLE], MAPLE],
  ['she becomes a teacher there too', world => world.from(FAIRHOLLOW, MIRA, newRole('TEACHER')), true, FAIRHOLLOW, BOTH, FAIRHOLLOW],
  ['both archive her, one after the other from Fairhollow', async world => {
    // One such call leaves her Maple Ridge, as the row for Fairhollow above shows. The second,
    // also made from Fairhollow, has to reach her remaining record, so that no school is left.
    await world.archiveFrom(FAIRHOLLOW, MIRA);
    await world.archiveFrom(FAIRHOLLOW, MIRA);
  }, false, NONE, [], NONE],
])('a member of two Sorlas: %s', async (_, happen, goesOn, signsInTo, sorlas, kiosk) => {
  const world = open();
  // Has to come before the event, because `goesOn` is about a page that was already open.
  await world.openSorla(MIRA, FAIRHOLLOW);
  await happen(world);
  expect(await world.stateOf(MIRA)).toMatchObject({ goesOn, signsInTo, sorlas, kiosk });
});

const inactive = { active: { newBool: false } };

// prettier-ignore
it.each<[string, (world: World) => unknown, boolean, string | undefined, string | undefined, boolean]>([
  // While they have Fairhollow open           …  they go on, sign in to, with the role, and may open others
  ['nothing happens', () => NONE, true, FAIRHOLLOW, 'SUPERADMIN', true],
  ['archived at home', world => world.archiveFrom(MAPLE, ROBIN), false, NONE, NONE, false],
  ['archived by somebody at Fairhollow', world => world.archiveFrom(FAIRHOLLOW, ROBIN), false, NONE, NONE, false],
  ['inactive', world => world.from(MAPLE, ROBIN, inactive), false, NONE, NONE, false],
  ['made a teacher', world => world.from(MAPLE, ROBIN, newRole('TEACHER')), false, MAPLE, 'TEACHER', false],
  ['made a teacher by somebody at Fairhollow', world => world.from(FAIRHOLLOW, ROBIN, newRole('TEACHER')), false, MAPLE, 'TEACHER', false],
  ['made a teacher by mistake, and corrected', async world => {
    // Robin makes no call between the two changes, so only the corrected role counts when they go
    // on.
    await world.from(MAPLE, ROBIN, newRole('TEACHER'));
    await world.from(MAPLE, ROBIN, newRole('SUPERADMIN'));
  }, true, FAIRHOLLOW, 'SUPERADMIN', true],
  ['their home is deleted', async world => {
    // The colleague moves to another school first, so that the deletion doesn't come from the
    // school that it removes.
    await world.openSorla(COLLEAGUE, RIDGELINE);
    await world.deleteSorla(MAPLE);
  }, true, FAIRHOLLOW, 'SUPERADMIN', true],
])('a super administrator: %s', async (_, happen, goesOn, signsInTo, role, mayOpenOthers) => {
  const world = open();
  await world.openSorla(ROBIN, FAIRHOLLOW);
  await happen(world);
  expect(await world.stateOf(ROBIN)).toMatchObject({ goesOn, signsInTo, role });
  // Comes last, because a successful call changes which school is open. A thrown refusal and a
  // status other than OK both count as false.
  expect(await world.openSorla(ROBIN, RIDGELINE).catch(() => false)).toBe(mayOpenOthers);
});

it('changes only the record that was read, though its person has left that Sorla', async () => {
  const { school, archiveFrom, from } = open();
  await archiveFrom(FAIRHOLLOW, MIRA);
  // `sorlaHash` tells which school's record the change was meant for. She still has a record at
  // Maple Ridge, which the change could otherwise hit.
  const change = { ...newRole('ATTENDEE'), sorlaHash: { value: FAIRHOLLOW } };
  expect(await from(FAIRHOLLOW, MIRA, change)).toBe('This person is archived');
  // `school` is Maple Ridge, where she must still be a teacher and not have become an attendee.
  expect(school.people.get(MIRA)!.role).toBe('TEACHER');
});

it('refuses to change somebody whom a colleague has archived meanwhile', async () => {
  const { school, archiveFrom, from } = open();
  await archiveFrom(MAPLE, 'clara-whitlock');
  const before = school.people.get('clara-whitlock');
  const refusal = await from(MAPLE, 'clara-whitlock', { lastName: { newString: 'Quill' } });
  expect(refusal).toBe('This person is archived');
  // `toBe` compares identity, so even storing an equal copy of the record would fail here.
  expect(school.people.get('clara-whitlock')).toBe(before);
});
