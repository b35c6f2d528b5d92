/*
 * Tests checking in and out through the service clients, together with what follows from it:
 * passes, behaviors, points, counts, mails and kiosk logins. Each test calls setUp for a school of
 * its own, with the clock at a fixed school morning and one new reason, "Choir", shaped by the
 * rules that the test passes. Most then check Mei in through `refusals` and compare the codes or
 * read the school's stores directly.
 */
import { Code, createClient } from '@connectrpc/connect';
import { subDays } from 'date-fns/subDays';
import { expect, it } from 'vitest';
import { toDateTime } from '#domain/date/proto-date-converters.ts';
import { CheckinManager } from '#generated/services/checkin_manager';
import { LoginManager } from '#generated/services/login_manager';
import { behaviorRecords } from '../behaviors/behavior-records.ts';
import { SeededType, behaviorTypes } from '../behaviors/behavior-types.ts';
import { SCHOOL_MORNING, clock } from '../clock.ts';
import { runningPassesOf } from '../hall-pass/pass-lifecycle.ts';
import { membershipLists } from '../membership-list/membership-lists.ts';
import { outbox } from '../outbox.ts';
import { allEntries } from '../points/ledger.ts';
import { loginManager } from '../session/login-manager.ts';
import { sorlaSettings } from '../sorla/sorla-settings.ts';
import { testPlatform } from '../test-platform.ts';
import { checkinManager } from './checkin-manager.ts';
import { checkins } from './checkins.ts';
import { correctionCalls } from './correction-calls.ts';
import { reasonCalls } from './reason-calls.ts';
import { reasons, saveReason } from './reasons.ts';

const [TEACHER, MANAGER, KIOSK] = ['clara-whitlock', 'helen-marchetti', 'hall-kiosk'];
const [MEI, JONAS_WHO_IS_OUT] = ['mei-tanaka', 'jonas-kowalczyk'];
/**
 * Lifts both kinds of limit: `forceCheckIn` covers the restriction and the "No Access" list,
 * `bypassMultiCheck` the limit of one check-in a day.
 */
const OVERRIDE = { bypassMultiCheck: true, meta: { forceCheckIn: true } };
const DENIED = { code: Code.PermissionDenied };

type Rules = Omit<Parameters<typeof saveReason>[1], '$typeName'>;

function setUp(rules: Rules = {}) {
  // The clients below all speak to CheckinManager, but its calls for reasons and corrections are
  // served by modules of their own, so these have to be registered, too.
  const services = [checkinManager, reasonCalls, correctionCalls, loginManager];
  const { school, transportFor } = testPlatform(services, { now: SCHOOL_MORNING });
  const { id } = saveReason(school, { name: 'Choir', active: true, ...rules });
  const as = (hash: string) => createClient(CheckinManager, transportFor(hash));
  const request = { checkinReasonId: id, peopleHashes: [MEI] };
  // Checks Mei in as the teacher, unless the options say otherwise, and returns only the codes. An
  // empty list means that she got in.
  const refusals = async (options = {}) =>
    (await as(TEACHER).checkin({ ...request, ...options })).error.map(({ code }) => code);
  return { school, transportFor, id, as, request, refusals };
}

// Each row sets a single rule that Mei doesn't meet, so exactly one code is expected. For
// CHECKIN_REASON, it is the earlier check-in that she lacks.
it.each<[string, Rules]>([
  ['ROLE', { restriction: { roles: ['TEACHER'] } }],
  ['GRADE', { restriction: { grades: ['1'] } }],
  ['STICKER', { restriction: { stickerIds: [9999] } }],
  ['GROUP', { restriction: { sorlaGroupHashes: ['none'] } }],
  ['USER_LIST', { restriction: { userLists: [9999] } }],
  ['MEMBERSHIP_LIST', { restriction: { membershipListId: 9999 } }],
  ['CHECKIN_REASON', { restriction: { restrictedCheckinReasonId: 10 } }],
  ['NO_ACCESS', { blockNoAccess: true }],
])('refuses with %s until staff override it', async (code, rules) => {
  const { school, refusals } = setUp(rules);
  const lists = membershipLists(school);
  const noAccess = [...lists.values()].find(({ listType }) => listType === 'NO_ACCESS')!;
  // Mei is on the list in every row, yet only the row with `blockNoAccess` may report it. The
  // others show that the list alone refuses nobody.
  lists.set(noAccess.id, { ...noAccess, members: [MEI] });
  expect(await refusals()).toEqual([code]);
  expect(await refusals(OVERRIDE)).toEqual([]);
});

it('allows one check-in a day, and none with an inactive reason', async () => {
  const { as, id, refusals } = setUp();
  expect(await refusals()).toEqual([]);
  expect(await refusals()).toEqual(['ALREADY_CHECKED_IN']);
  // Moves on by 24 hours, so the earlier check-in no longer falls on the current day.
  clock.advance(24 * 3_600_000);
  expect(await refusals()).toEqual([]);
  await as(MANAGER).toggleCheckinReasonActive({ checkinReasonId: id });
  // The override doesn't help, because an inactive reason is refused before `force` is looked at.
  expect(await refusals(OVERRIDE)).toEqual(['INACTIVE_REASON']);
});

it('checks out only who is in', async () => {
  // Without `allowCheckout`, both calls would stop at CHECKOUT_NOT_ALLOWED and never look for an
  // open check-in.
  const { as, request, refusals } = setUp({ allowCheckout: true });
  await refusals();
  expect((await as(TEACHER).checkout(request)).successPeopleHashes).toEqual([MEI]);
  // The first checkout closed the only check-in, and closed ones are skipped in the search.
  expect((await as(TEACHER).checkout(request)).error[0]?.code).toBe('NOT_CHECKED_IN');
});

// With 6 the reason brings its own pass, so the behavior must not add a second. With 0 it brings
// none, and the pass of the behavior, type 2, is expected.
it.each([
  ['its own pass', 6, 6],
  ['the pass of the behavior', 0, 2],
])('ends the running pass, then assigns a behavior and %s', async (_, hallPassId, expected) => {
  const { school, refusals } = setUp({ autoEndHallPass: true, hallPassId, behaviorId: 2 });
  // Ties a pass to the behavior type, so that both rows have a behavior that could assign one.
  Object.assign(behaviorTypes(school).find(2)!, { hallPassTypeId: 2 });
  await refusals({ peopleHashes: [JONAS_WHO_IS_OUT] });
  const passes = runningPassesOf(school, JONAS_WHO_IS_OUT);
  // One entry proves two things: the pass that was running has ended, and only one new pass was
  // assigned.
  expect(passes.map(({ typeId }) => typeId)).toEqual([expected]);
  // Automations run after the points of the check-in itself, so the last entry comes from the
  // behavior and not from "Choir".
  expect(allEntries(school).at(-1)).toMatchObject({
    personHash: JONAS_WHO_IS_OUT,
    reason: 'Great effort',
  });
});

it('keeps counts and points in step with corrections', async () => {
  const { school, as, id, refusals } = setUp({ pointReward: 3, showAbsentees: true });
  // Reads the last reason in the list, which is the one that setUp has just added.
  const counts = async () =>
    (await as(MANAGER).getSorlaCheckinReasons({ includeCounts: true })).checkinReasons.at(-1)!;
  // Taken before anybody checks in, as the baseline for the absentee counts below.
  const everybody = (await counts()).numberOfAbsentees;
  await refusals();
  const recordId = checkins(school).lastId;
  // Picks entries by their source, so points from elsewhere don't disturb the comparison. It
  // returns a list, which would reveal a second entry for the same check-in.
  const points = () =>
    allEntries(school).flatMap(one => (one.source === `checkin:${recordId}` ? one.points : []));
  const update = (reasonId: number, time: Date) =>
    as(MANAGER).updateCheckin({
      checkin: { checkin: { id: recordId, reasonId, checkinTime: toDateTime(time) } },
    });
  expect(await counts()).toMatchObject({ totalCheckinCount: 1, numberOfAbsentees: everybody - 1 });
  expect(points()).toEqual([3]);

  // The month is zero-based, so this is 1 January 2030, well after the test's clock.
  await expect(update(id, new Date(2030, 0))).rejects.toThrow('in the future');
  // Points that were given stay correct even while the module is off.
  sorlaSettings(school).featureToggle.trackingEnabled = false;
  const { checkin } = await update(2, SCHOOL_MORNING);
  expect(checkin?.manuallyUpdatedAt).toBeDefined();
  // The points of reason 2 replace the former 3. A correction that only added an entry would leave
  // two numbers here.
  expect(points()).toEqual([5]);
  const yesterday = subDays(SCHOOL_MORNING, 1);
  await update(2, yesterday);
  // The entry has to move along with the check-in: same points, but dated yesterday.
  expect(allEntries(school).at(-1)).toMatchObject({ points: 5, date: yesterday });
  // The check-in now belongs to reason 2, so "Choir" has none left and Mei counts as absent again.
  expect(await counts()).toMatchObject({ totalCheckinCount: 0, numberOfAbsentees: everybody });

  await as(MANAGER).archiveCheckin({ ids: [recordId] });
  expect(points()).toEqual([]);
});

it('names the class of the corrected time, also for the behavior that it caused', async () => {
  const { school, as, id, refusals } = setUp({ behaviorId: SeededType.TARDY });
  await refusals();
  // Holds the stored objects themselves, not copies. The last expectation can therefore pass only
  // if the correction changes these same objects.
  const checkin = [...checkins(school).byId.values()].at(-1)!;
  const behavior = [...behaviorRecords(school).behaviors.byId.values()].at(-1)!;
  const periods = () => [checkin, behavior].map(one => one.currentClass?.period);
  const correct = (time: Date) =>
    as(MANAGER).updateCheckin({
      checkin: { checkin: { id: checkin.id, reasonId: id, checkinTime: toDateTime(time) } },
    });
  expect(periods()).toEqual(['Flex 2', 'Flex 2']);
  // Month 4 is May. At 8:30 the first period is on, while the check-in was made during "Flex 2".
  await correct(new Date(2026, 4, 12, 8, 30));
  expect(periods()).toEqual(['1', '1']);
});

it('tells parents once of what a check-in has caused, however often its reason is corrected', async () => {
  const { school, as, refusals } = setUp({ behaviorId: SeededType.TARDY });
  await refusals();
  const { lastId: checkinId } = checkins(school);
  // The newest behavior is the one that the check-in has just caused. Its ID tells later whether
  // it was kept or created anew.
  const [behaviorId] = [...behaviorRecords(school).behaviors.byId.keys()].slice(-1);
  const yesterday = subDays(SCHOOL_MORNING, 1);
  // Moves the check-in to the named reason, dated yesterday, and returns the behaviors that still
  // have it as their source.
  const correct = async (name: string) => {
    const { id: reasonId } = [...reasons(school).byId.values()].find(one => one.name === name)!;
    const checkin = { id: checkinId, reasonId, checkinTime: toDateTime(yesterday) };
    await as(MANAGER).updateCheckin({ checkin: { checkin } });
    return [...behaviorRecords(school).behaviors.byId.values()].filter(
      ({ source }) => source === `checkin:${checkinId}`,
    );
  };
  // Counted after the first check-in, so whatever that one sent is included and only mail from
  // corrections would change the number.
  const mails = outbox(school.region).length;
  // Both reasons cause the same behavior, so it stays.
  expect(await correct('Late arrival')).toMatchObject([{ id: behaviorId, issuedAt: yesterday }]);
  // "Library" doesn't cause the behavior, so the correction has to take it back.
  expect(await correct('Library')).toEqual([]);
  // Returning to "Choir" creates the behavior again, which is the step most likely to send a
  // second mail.
  expect(await correct('Choir')).toHaveLength(1);
  expect(outbox(school.region)).toHaveLength(mails);
});

it('lets a kiosk use only its offers, while it is switched on, and never override', async () => {
  const { school, as, request } = setUp({ availableInKiosk: true });
  // Reason 4 isn't offered at kiosks. The next call uses a reason that is, so there only the
  // override can be what is denied.
  await expect(as(KIOSK).checkin({ ...request, checkinReasonId: 4 })).rejects.toMatchObject(DENIED);
  await expect(as(KIOSK).checkin({ ...request, ...OVERRIDE })).rejects.toMatchObject(DENIED);
  await as(KIOSK).checkin(request);
  expect([...checkins(school).byId.values()].at(-1)?.isKiosk).toBe(true);
  sorlaSettings(school).settings.CHECKIN_KIOSK = false;
  // The same request worked a moment ago. A repeated check-in would come back as an error in the
  // reply, so a rejected call shows that the setting stopped it.
  await expect(as(KIOSK).checkin(request)).rejects.toMatchObject(DENIED);
});

it('keeps students and teachers to their own calls, and checks nobody in while the module is off', async () => {
  const { school, as, id, request } = setUp();
  // "Choir" isn't open to checking in by oneself. That is answered with a message and not with a
  // rejected call, unlike the cases below.
  expect((await as(MEI).selfCheckIn({ checkinReasonId: id })).errorMessage).toMatch('cannot');
  expect((await as(MEI).selfCheckIn({ checkinReasonId: 2 })).errorMessage).toBe('');
  sorlaSettings(school).featureToggle.checkinEnabled = false;
  // Functions rather than promises, so that each call starts only when the loop reaches it. Some
  // are denied because the module is off, others because the caller lacks the permission.
  for (const attack of [
    () => as(TEACHER).checkin(request),
    () => as(MEI).selfCheckIn({ checkinReasonId: 2 }),
    () => as(MEI).checkin(request),
    () => as(MEI).getSorlaCheckinReasons({ includeCounts: true }),
    () => as(TEACHER).deleteCheckinReason({ checkinReasonId: id }),
    () => as(TEACHER).archiveCheckin({ ids: [1] }),
  ]) {
    await expect(attack()).rejects.toMatchObject(DENIED);
  }
});

it("does not unlock one teacher's kiosk with the PIN of another", async () => {
  const { school, transportFor } = setUp();
  const as = (hash: string) => createClient(LoginManager, transportFor(hash));
  // Gives the teacher a new PIN, signs a kiosk in with it, and returns a client that acts as that
  // kiosk and not as the teacher.
  async function setUpKiosk(hash: string) {
    const { pin } = await as(hash).resetKioskPin({});
    const reply = await as(hash).kioskLogin({ email: school.people.get(hash)!.email, pin });
    return { pin, kiosk: as(reply.personViewMinimal!.personHash) };
  }
  // The two are set up one after the other, so the last line also shows that the second setup
  // leaves the first PIN valid.
  const [first, second] = [await setUpKiosk(TEACHER), await setUpKiosk('dele-adeyemi')];
  expect((await first.kiosk.validateKioskPin({ pin: second.pin })).valid).toBe(false);
  expect((await first.kiosk.validateKioskPin({ pin: first.pin })).valid).toBe(true);
});
