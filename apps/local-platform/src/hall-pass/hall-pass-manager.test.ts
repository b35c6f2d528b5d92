/*
 * Exercises the hall pass service through a client, as a browser or kiosk would call it, while
 * reaching into the school's stored data to arrange rules and inspect results. Each `setUp`
 * provides a school, one client whose caller can be switched, and helpers that work on the same
 * live data as the service. Because states depend on the time, tests advance the platform's clock
 * between calls instead of waiting. Two kinds of failure are kept apart: a broken rule comes back
 * in `errors`, whereas a missing right or a wrong state rejects the call.
 */
import { create } from '@bufbuild/protobuf';
import { Code, createClient } from '@connectrpc/connect';
import { describe, expect, it } from 'vitest';
import { toDateTime } from '#domain/date/proto-date-converters.ts';
import { HallPassErrorType as Refusal } from '#domain/hall-pass/hall-pass-error-type.ts';
import { HallPassStatus } from '#domain/hall-pass/hall-pass-status.ts';
import type { MembershipListType } from '#domain/membership-list/membership-list-type.ts';
import { applyOverride } from '#domain/schedule/schedule-of-day.ts';
import type { SorlaSettings } from '#domain/setting/sorla-settings.ts';
import { RestrictionSchema } from '#generated/membership_list';
import { HallPassManager } from '#generated/services/hall_pass_manager';
import { checkIn } from '../checkin/check-in.ts';
import { findReason } from '../checkin/reasons.ts';
import { SCHOOL_MORNING, clock } from '../clock.ts';
import { membershipLists } from '../membership-list/membership-lists.ts';
import { notificationsOf } from '../notifications/notify.ts';
import { archivePerson } from '../people/archive-person.ts';
import { storePerson } from '../people/people-events.ts';
import { timetable } from '../schedules/timetable.ts';
import { issueIdToken } from '../session/issue-id-token.ts';
import { sorlaSettings } from '../sorla/sorla-settings.ts';
import { testPlatform } from '../test-platform.ts';
import { countDeniedPasses } from './count-denied-passes.ts';
import { grantPass } from './grant-pass.ts';
import { hallPassManager } from './hall-pass-manager.ts';
import { dateTimeOf, hallPasses } from './hall-passes.ts';
import { stateOf } from './pass-lifecycle.ts';
import { reportedStatus } from './reported-passes.ts';
import { setUpCalls } from './set-up-calls.ts';

/**
 * These are keys of `school.people`. The service also uses them as the `personHash` of a pass.
 */
const [TEACHER, OTHER_TEACHER, ADMIN] = ['clara-whitlock', 'dele-adeyemi', 'helen-marchetti'];
const [MEI, LEILA, JONAS_WHO_IS_OUT] = ['mei-tanaka', 'leila-haddad', 'jonas-kowalczyk'];
/**
 * The ids follow the order of the seeded `types`, so the type with id n is `types[n - 1]`. Tests
 * rely on this when they change `types[0]` for RESTROOM or `types[6]` for INACTIVE.
 */
const [RESTROOM, HEALTH, LIBRARY, OFFICE, FOUNTAIN, LOCKER, INACTIVE] = [1, 2, 3, 4, 5, 6, 7];
const MINUTE = 60_000;
const DENIED = { code: Code.PermissionDenied };
const ALL = {
  includeActive: true,
  includePending: true,
  includeOverdue: true,
  includeScheduled: true,
  includeEnded: true,
  includeDenied: true,
};

/**
 * Starts at SCHOOL_MORNING, which the dates below place on May 12, 2026. The arrays from
 * `hallPasses` are handed out as they are, so a test that changes `types` or `passes` changes what
 * the service sees.
 */
function setUp() {
  let caller = TEACHER;
  const { school, transport } = testPlatform([hallPassManager, setUpCalls], {
    now: SCHOOL_MORNING,
    interceptors: [
      next => request => {
        // The token is issued for each request from the person as stored at that moment. A test
        // can therefore replace someone in `school.people`, for example to make them a kiosk, and
        // the next call is made with the new record.
        request.header.set(
          'token',
          issueIdToken({ school, person: school.people.get(caller)! }, MINUTE),
        );
        return next(request);
      },
    ],
  });
  const client = createClient(HallPassManager, transport);
  const lists = membershipLists(school);
  // Seeded memberships would cause refusals that a test didn't ask for. Replacing the value of an
  // existing key while iterating over a Map is fine, since it adds no entry.
  for (const list of lists.values()) lists.set(list.id, { ...list, members: [] });
  // Sets the caller and returns the one shared client, so the choice lasts until the next `as`.
  // Await a call before switching, because the interceptor reads `caller` only when the request
  // passes through it.
  const as = (hash: string) => ((caller = hash), client);
  type Request = Parameters<typeof client.createHallPass>[0];

  return {
    school,
    as,
    ...hallPasses(school),
    // Merges into the stored settings, so those that a test doesn't name keep their values.
    set: (settings: SorlaSettings) => Object.assign(sorlaSettings(school).settings, settings),
    // Replaces the members of the first list of that type instead of adding to them. The returned
    // id serves as the group id of a no-party refusal or as the `membershipListId` of a type.
    enlist: (type: MembershipListType, ...members: string[]) => {
      const list = [...lists.values()].find(({ listType }) => listType === type)!;
      lists.set(list.id, { ...list, members });
      return list.id;
    },
    // The pass is for Mei unless `fields` names others, which works because `fields` is spread
    // last.
    issue: (by: string, hallPassTypeId: number, fields: Omit<Request, '$typeName'> = {}) =>
      as(by).createHallPass({ hallPassTypeId, personHashIssuedTo: [MEI], ...fields }),
    // Works out the state at the clock's current time, so the same id can give another answer
    // after `clock.advance`.
    state: (id: number) => stateOf(hallPasses(school).passes.find(pass => pass.id === id)!),
  };
}
type School = ReturnType<typeof setUp>;

/**
 * Leaves Mei with a pass that began and ended within the last minute, which is what the limits and
 * the wait time look at. The pass must be granted, or there is no id to end.
 */
async function takePass({ issue, as }: School, typeId: number): Promise<void> {
  const { hallPassIds } = await issue(MEI, typeId);
  clock.advance(MINUTE);
  await as(MEI).expireHallPass({ hallPassId: hallPassIds[0]! });
}

/**
 * JSON.stringify throws on a bigint, so these values become empty text. The result is only
 * searched for ID numbers, never parsed.
 */
const toText = (answers: unknown) =>
  JSON.stringify(answers, (_, value: unknown) => (typeof value === 'bigint' ? '' : value));

/**
 * Relies on the second seeded window covering SCHOOL_MORNING but not 1 PM of the same day.
 */
const blackOut = ({ blackouts }: School) => (blackouts[1]!.active = true);

it('names the people and the type of a pass as they are now', async () => {
  const { school, as, issue, types } = setUp();
  const { hallPassIds } = await issue(MEI, LIBRARY, { teacherHash: TEACHER });
  await as(TEACHER).cancelHallPass({ hallPassId: hallPassIds[0]!, denying: true });
  await issue(TEACHER, RESTROOM);
  // Both people are renamed after their passes were stored, so the new names can't come from what
  // was written at creation.
  for (const hash of [MEI, TEACHER]) {
    storePerson(school, { ...school.people.get(hash)!, lastName: 'Newman' });
  }
  const bathroom = { ...types[0]!, name: 'Bathroom' };
  await as(ADMIN).updateHallPassType({ hallPassType: bathroom });

  // Searching for the new name also shows that the filter runs on the current name; the old one
  // would find nothing here.
  const { items } = await as(ADMIN).getHallPasses({
    ...ALL,
    filter: { keyValues: { query: { values: { case: 'stringValue', value: 'Mei Newman' } } } },
  });
  // For arrays, toMatchObject also compares the length, so exactly these two passes may come back.
  // The denied request is among them because it was denied today.
  expect(items.map(({ item }) => item!.hallPass)).toMatchObject([
    { deniedByPerson: 'Clara Newman' },
    {
      typeInfo: { name: 'Bathroom' },
      recipientPersonView: { displayName: 'Mei Newman' },
      authorPersonView: { displayName: 'Clara Newman' },
    },
  ]);
  // The pass was issued under the old names, yet the text of the notification has the new ones.
  expect(notificationsOf(school, MEI)[0]!.body).toBe('Mei Newman: Bathroom');
});

describe('refusals', () => {
  // prettier-ignore
  it.each<[string, number, (school: School) => unknown, Refusal[]]>([
    ['nothing', RESTROOM, () => undefined, []],
    ['the daily limit', RESTROOM, s => (s.set({ PASS_MAX_STUDENT_PASSES: 1 }), takePass(s, RESTROOM)), [Refusal.MAX_PASSES]],
    ['the one-pass list', RESTROOM, s => (s.enlist('ONE_PASS', MEI), takePass(s, RESTROOM)), [Refusal.MAX_PASSES]],
    ['a no-party group', RESTROOM, s => s.enlist('NO_PARTY', MEI, JONAS_WHO_IS_OUT), [Refusal.NO_PARTY]],
    ['the no-pass list', RESTROOM, s => s.enlist('NO_PASS', MEI), [Refusal.NO_PASS]],
    ['full halls', RESTROOM, s => s.set({ PASS_MAX_ACTIVE_PASSES: 2 }), [Refusal.MAX_ACTIVE_PASSES]],
    ['a full type', RESTROOM, s => (s.types[0]!.maxSimultaneousPasses = 2), [Refusal.MAX_HALL_PASS_TYPE_PASSES]],
    ["the type's list", RESTROOM, s => (s.types[0]!.membershipListId = s.enlist('STICKER', LEILA)), [Refusal.NOT_IN_HALL_PASS_TYPE_LIST]],
    ['a blackout', RESTROOM, blackOut, [Refusal.BLACK_OUT_WINDOW]],
    ['the wait time', RESTROOM, s => (s.set({ PASS_MIN_WAIT_STUDENT_PASS: 5 }), takePass(s, RESTROOM)), [Refusal.NOT_PAST_MIN_WAIT_PERIOD]],
    ['an open request', RESTROOM, s => s.issue(MEI, LIBRARY, { teacherHash: TEACHER }), [Refusal.HALL_PASS_ACTIVE]],
    ['an archived pass that has ended', RESTROOM, async s => {
      // With a limit of one, the pass taken next would use up the day, as in the row for the daily
      // limit. Archiving it must free the place again.
      s.set({ PASS_MAX_STUDENT_PASSES: 1 });
      await takePass(s, RESTROOM);
      s.passes.at(-1)!.isArchived = true;
    }, []],
    ["the type's daily limit", LOCKER, s => takePass(s, LOCKER), [Refusal.MAX_TYPE_PASSES]],
    ['disabled passes', RESTROOM, s => s.set({ PASS_HALLPASS_ENABLE: false }), [Refusal.HALL_PASS_NOT_ENABLED]],
    ['an inactive type', INACTIVE, s => (s.types[6]!.selfIssue = true), [Refusal.HALL_PASS_TYPE_NOT_ACTIVE]],
    ['limits that the type ignores', HEALTH, s => (blackOut(s), s.set({ PASS_MAX_ACTIVE_PASSES: 1 })), []],
  ])('answers the check and the creation alike for %s', async (_, typeId, prepare, expected) => {
    const school = setUp();
    await prepare(school);
    const check = { peopleHashes: [MEI], hallPassTypeId: typeId };
    // The check has to come first. After a successful creation Mei would hold an open pass, and
    // the check would report that instead of the prepared rule.
    const checked = await school.as(MEI).checkHallPassValidity(check);
    const created = await school.issue(MEI, typeId);
    expect(created.errors.map(({ errorCode }) => errorCode)).toEqual(expected);
    expect(checked.errors).toEqual(created.errors);
    expect(created.hallPassIds).toHaveLength(expected.length ? 0 : 1);
  });

  it('keeps a no-party group apart within one request, and records the refusal', async () => {
    const { school, issue, enlist, passes } = setUp();
    // Neither of them is out yet. Mei comes first in the request and gets her pass, which then
    // stands in Leila's way, so the rule has to see passes made moments earlier in the same call.
    const groupId = enlist('NO_PARTY', MEI, LEILA);
    const before = countDeniedPasses(school, groupId);
    const { errors } = await issue(TEACHER, RESTROOM, { personHashIssuedTo: [MEI, LEILA] });
    expect(errors).toMatchObject([{ personHash: LEILA, errorCode: Refusal.NO_PARTY }]);
    // A refused pass is stored as well, with the group that caused it. That is what
    // `countDeniedPasses` finds.
    expect(passes.at(-1)).toMatchObject({ status: 'Restricted', deniedByNoParty: groupId });
    expect(countDeniedPasses(school, groupId)).toBe(before + 1);
  });

  it("tests a blackout at the pass's start, and lets only some override it", async () => {
    const school = setUp();
    blackOut(school);
    const count = async (by: string, fields: object) =>
      (await school.issue(by, RESTROOM, fields)).hallPassIds.length;
    // Months count from 0, so 4 is May. This start is later on the same day, outside the blackout
    // that applies now.
    expect(await count(TEACHER, { startDateTime: toDateTime(new Date(2026, 4, 12, 13)) })).toBe(1);
    // A teacher's wish to override a blackout is answered with a refusal rather than a rejected
    // call, so the count is 0 instead of an error.
    expect(await count(TEACHER, { ignoreRestrictions: true })).toBe(0);
    expect(await count(ADMIN, { ignoreRestrictions: true })).toBe(1);
    expect(school.passes.at(-1)!.status).toBe(HallPassStatus.OVERRIDDEN);
  });

  it('checks 200 students against 30,000 passes quickly', async () => {
    const { school, issue, passes, set } = setUp();
    // The 200 new passes plus those already out must stay below this limit, or the request would
    // be refused in part.
    set({ PASS_MAX_ACTIVE_PASSES: 500 });
    // An end on April 1 makes the copies past passes. They take up no place in the halls, but the
    // rules still have to get through them.
    const past = { ...passes[0]!, endedTime: dateTimeOf(new Date(2026, 3, 1)) };
    await issue(TEACHER, RESTROOM);
    // The ids start at 500,000 to keep clear of those that the school has given out.
    for (let id = 0; id < 30_000; id++) passes.push({ ...past, id: 500_000 + id });
    const students = [...school.people.values()].filter(one => one.grade && !one.isArchived);
    const personHashIssuedTo = students.slice(-200).map(({ hash }) => hash);
    // Measures processor time rather than elapsed time, so that other work on the machine distorts
    // it less. The value is in microseconds; dividing by 1000 gives milliseconds, so the limit is
    // one and a half seconds.
    const started = process.cpuUsage();
    const { hallPassIds } = await issue(TEACHER, RESTROOM, { personHashIssuedTo });
    expect(hallPassIds).toHaveLength(200);
    expect(process.cpuUsage(started).user / 1000).toBeLessThan(1500);
  });
});

it.each<[string, (school: School) => Promise<unknown>]>([
  ['a student overrides', s => s.issue(MEI, RESTROOM, { ignoreRestrictions: true })],
  ['a student names another', s => s.issue(LEILA, RESTROOM)],
  ["a student takes a staff's type", s => s.issue(MEI, OFFICE)],
  ['a teacher on the no-grant list', s => (s.enlist('NO_GRANT', TEACHER), s.issue(TEACHER, 1))],
  [
    'a teacher who was not asked approves',
    s => s.as(OTHER_TEACHER).approveHallPass({ hallPassId: 8 }),
  ],
  ['a student approves their own', s => s.as('kofi-mensah').approveHallPass({ hallPassId: 8 })],
  [
    'a student ends a pass against the rules',
    s => (
      s.set({ PASS_STUDENTS_END_PASSES: false }),
      s.as(JONAS_WHO_IS_OUT).expireHallPass({ hallPassId: 2 })
    ),
  ],
  ['a teacher changes a type', s => s.as(TEACHER).deleteHallPassType({ typeId: 1 })],
  ['a teacher changes a blackout', s => s.as(TEACHER).updateHallPassBlackOutWindow({})],
])('refuses the call when %s', async (_, attempt) => {
  // Each row gets its own school, so the lists and settings changed by one attempt can't cause the
  // rejection of the next.
  await expect(attempt(setUp())).rejects.toMatchObject(DENIED);
});

it("hides other people's passes from a student", async () => {
  const { as } = setUp();
  // The list leaves out foreign passes silently, while naming one by id is rejected. Pass 2 exists
  // and belongs to Jonas, so the rejection isn't about an unknown id.
  expect((await as(MEI).getHallPasses(ALL)).items).toEqual([]);
  const end = as(MEI).expireHallPass({ hallPassId: 2 });
  await expect(end).rejects.toMatchObject(DENIED);
});

it('leaves archived students out of the hallway', async () => {
  const { school, as, issue, enlist } = setUp();
  const jonas = school.people.get(JONAS_WHO_IS_OUT)!;
  const listed = async () => (await as(ADMIN).getHallPasses(ALL)).items.length;
  const before = await listed();
  // With Jonas out, this group would refuse Mei, as the table of refusals shows. Once he is
  // archived, his open pass must no longer hold her back.
  enlist('NO_PARTY', MEI, jonas.hash);
  archivePerson(school, jonas);
  expect(await listed()).toBe(before - 1);
  expect((await issue(MEI, RESTROOM)).hallPassIds).toHaveLength(1);
});

it('starts a request on approval, once, and lets an unanswered one lapse', async () => {
  const { school, issue, as, state } = setUp();
  const request = async () => (await issue(MEI, LIBRARY, { teacherHash: TEACHER })).hallPassIds[0]!;
  const TOO_LATE = { code: Code.FailedPrecondition };

  const lapsed = await request();
  expect(notificationsOf(school, TEACHER)[0]!.notificationType).toBe('HALL_PASS_APPROVAL_REQUEST');
  // One second past two minutes is enough for the request to lapse. Nobody calls the service in
  // between; the time alone turns it into a denied one.
  clock.advance(2 * MINUTE + 1000);
  expect(state(lapsed)).toBe(HallPassStatus.DENIED);
  await expect(as(TEACHER).approveHallPass({ hallPassId: lapsed })).rejects.toMatchObject(TOO_LATE);

  // A second request is possible only because the lapsed one no longer counts as open.
  const hallPassId = await request();
  clock.advance(MINUTE);
  await as(TEACHER).approveHallPass({ hallPassId });
  await expect(as(TEACHER).approveHallPass({ hallPassId })).rejects.toMatchObject(TOO_LATE);
  // The time runs from the approval. At 24.5 minutes after it, 25.5 have passed since the request,
  // and the pass is still active; one minute later it is overdue. So about 25 minutes are allowed,
  // and waiting for the teacher costs none of them.
  clock.advance(24.5 * MINUTE);
  expect(state(hallPassId)).toBe(HallPassStatus.ACTIVE);
  clock.advance(MINUTE);
  expect(state(hallPassId)).toBe(HallPassStatus.OVERDUE);
  // An overdue pass doesn't stay open for good: 85.5 minutes after the approval it has ended
  // without anybody ending it.
  clock.advance(60 * MINUTE);
  expect(state(hallPassId)).toBe(HallPassStatus.ENDED);
});

it("ends a pass by itself when its type says so, after the type's time", async () => {
  const { issue, state } = setUp();
  // The 90 minutes that Mei sends must have no effect. The pass is over after five minutes and a
  // second, and it goes to ended, not to overdue.
  const { hallPassIds } = await issue(MEI, FOUNTAIN, { hallPassDuration: 90 });
  clock.advance(5 * MINUTE + 1000);
  expect(state(hallPassIds[0]!)).toBe(HallPassStatus.ENDED);
});

it('takes back the notifications of a request once it is answered', async () => {
  const { school, issue, as } = setUp();
  const requests = () =>
    [TEACHER, MEI]
      .flatMap(hash => notificationsOf(school, hash))
      .filter(({ notificationType }) => notificationType === 'HALL_PASS_APPROVAL_REQUEST');
  const { hallPassIds } = await issue(MEI, LIBRARY, { teacherHash: TEACHER });
  // One is for the teacher who was asked and one for the student. The answer must withdraw both.
  expect(requests()).toHaveLength(2);
  await as(TEACHER).approveHallPass({ hallPassId: hallPassIds[0]! });
  expect(requests()).toEqual([]);
});

it('names the class that a scheduled pass takes the student out of', async () => {
  const { issue, as, passes } = setUp();
  const startDateTime = toDateTime(new Date(2026, 4, 12, 14));
  const { hallPassIds } = await issue(TEACHER, RESTROOM, { startDateTime });
  // Reads the stored pass anew each time, because starting it replaces the class.
  const leaves = () => passes.at(-1)!.currentClass!.period;
  expect(leaves()).toBe('6');
  // Starting early moves the pass from 2 PM to the present morning, so the class must be worked
  // out again: Flex 2 instead of period 6.
  await as(TEACHER).startHallPass({ hallPassId: hallPassIds[0]! });
  expect(leaves()).toBe('Flex 2');
});

it('follows the bell schedule of the day until a scheduled pass starts', async () => {
  const { school, issue, as, passes } = setUp();
  const start = new Date(2026, 4, 12, 13);
  await issue(TEACHER, RESTROOM, { startDateTime: toDateTime(start) });
  // Passes come back with the earliest start first, so the scheduled one is last.
  const shown = async () => {
    const { hallPass } = await as(TEACHER).getHallPassesForRecipient({ recipientPersonHash: MEI });
    return hallPass.at(-1)!.currentClass?.period;
  };
  expect(await shown()).toBe('5');
  const data = timetable(school);
  const earlyDismissal = { id: 2, date: start, termId: 2, isOverride: true };
  // Only the day's schedule changes here and the pass isn't touched. The next answer must still
  // name period 7 instead of 5.
  data.bellSchedules = applyOverride(data.bellSchedules, earlyDismissal);
  expect(await shown()).toBe('7');
  // Advances exactly to the start. From then on the class must be kept in the stored pass itself,
  // which the next line reads without a call.
  clock.advance(start.getTime() - clock.now().getTime());
  expect(passes.at(-1)!.currentClass!.period).toBe('7');
});

it('offers a type that is limited to a check-in only to those who have checked in', async () => {
  const { school, types, issue } = setUp();
  types[0]!.restriction = create(RestrictionSchema, { restrictedCheckinReasonId: 4 });
  // A type that isn't offered to the student rejects the call, unlike the rules above, which
  // answer with `errors`.
  await expect(issue(MEI, RESTROOM)).rejects.toMatchObject(DENIED);
  const [reason, person] = [findReason(school, 4), school.people.get(MEI)!];
  // Mei checks herself in, under the same reason id that the restriction names.
  checkIn(school, { reason, person, by: person });
  expect((await issue(MEI, RESTROOM)).hallPassIds).toHaveLength(1);
});

it('reports a request as denied, even if it had overridden a rule', async () => {
  const { issue, as, enlist, passes } = setUp();
  enlist('NO_PASS', MEI);
  // A teacher may override the no-pass list, unlike a blackout. Since another teacher is asked,
  // the result is a request that carries both an override and, after the next call, a denial.
  const { hallPassIds } = await issue(TEACHER, RESTROOM, {
    teacherHash: OTHER_TEACHER,
    ignoreRestrictions: true,
  });
  await as(OTHER_TEACHER).cancelHallPass({ hallPassId: hallPassIds[0]!, denying: true });
  expect(reportedStatus(passes.at(-1)!)).toBe(HallPassStatus.DENIED);
});

it('says when a scheduled pass starts, and forgets it once it is cancelled', async () => {
  const { school, issue, as } = setUp();
  // Returning an empty array from flatMap drops the other notifications, so this filters and picks
  // the text in one step.
  const granted = () =>
    notificationsOf(school, MEI).flatMap(({ title, body }) =>
      title === 'Hall pass granted' ? body : [],
    );
  const startDateTime = toDateTime(new Date(2026, 4, 13, 9));
  const { hallPassIds } = await issue(TEACHER, RESTROOM, { startDateTime });
  expect(granted()).toEqual(['Wed, May 13, 9:00 AM. Mei Tanaka: Restroom']);
  await as(TEACHER).cancelHallPass({ hallPassId: hallPassIds[0]! });
  // The student would otherwise still read about a pass that no longer exists.
  expect(granted()).toEqual([]);
});

it("starts a student's pass at once, whatever start they send", async () => {
  const { issue, state } = setUp();
  const startDateTime = toDateTime(new Date(2026, 4, 12, 13));
  const { hallPassIds } = await issue(MEI, RESTROOM, { startDateTime });
  // Had the sent start of 1 PM been used, the pass would be scheduled now.
  expect(state(hallPassIds[0]!)).toBe(HallPassStatus.ACTIVE);
});

it('gives an automatic pass the usual minutes when its type has none', () => {
  const { school, types, passes, state } = setUp();
  // Zero stands for a type without minutes of its own. Taken literally, it would make the pass
  // overdue at once, so being active after four minutes shows that another duration was used.
  types[0]!.defaultHallPassTime = 0;
  grantPass(school, RESTROOM, MEI, TEACHER);
  clock.advance(4 * MINUTE);
  expect(state(passes.at(-1)!.id)).toBe(HallPassStatus.ACTIVE);
});

it('holds a kiosk to its setting and its types, and never lets it override', async () => {
  const { school, issue, set } = setUp();
  school.people.set(LEILA, { ...school.people.get(LEILA)!, role: 'KIOSK' });
  set({ PASS_HALLPASS_KIOSK: false });
  await expect(issue(LEILA, RESTROOM)).rejects.toMatchObject(DENIED);
  set({ PASS_HALLPASS_KIOSK: true });
  // Asking to override rejects the whole call. Without that wish, the same type merely comes back
  // as a refusal in `errors`.
  await expect(issue(LEILA, LOCKER, { ignoreRestrictions: true })).rejects.toMatchObject(DENIED);
  const { errors } = await issue(LEILA, LOCKER);
  expect(errors).toMatchObject([{ errorCode: Refusal.NOT_AVAILABLE_IN_KIOSK }]);
  expect((await issue(LEILA, RESTROOM)).hallPassIds).toHaveLength(1);
});

it('tells the ID numbers of students to staff, but not to a kiosk', async () => {
  const { school, as, issue } = setUp();
  const { studentId } = school.people.get(MEI)!;
  // Gives the teacher a number too, because staff may see the numbers of students but not those of
  // each other.
  school.people.set(TEACHER, { ...school.people.get(TEACHER)!, studentId: 'T-100' });
  school.people.set(LEILA, { ...school.people.get(LEILA)!, role: 'KIOSK' });
  // Issues a pass first, so that the two lists have something of Mei's to show. The three answers
  // are searched as one text, which finds the number in whatever field it turns up.
  const answersTo = async (caller: string) =>
    toText([
      await issue(caller, RESTROOM),
      await as(caller).getHallPasses(ALL),
      await as(caller).getHallPassesForRecipient({ recipientPersonHash: MEI }),
    ]);
  expect(await answersTo(LEILA)).not.toContain(studentId);
  const toStaff = await answersTo(TEACHER);
  expect(toStaff).toContain(studentId);
  expect(toStaff).not.toContain('T-100');
});

it('keeps the restriction of a type that is saved without one', async () => {
  const { as, types } = setUp();
  // Takes the restriction out of the copy that is sent, while the stored type keeps it for the
  // comparison.
  const { restriction, ...type } = types[3]!;
  const { hallPassType } = await as(ADMIN).updateHallPassType({ hallPassType: type });
  expect(hallPassType!.restriction).toEqual(restriction);
});
