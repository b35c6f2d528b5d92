/*
 * Checks which hall pass rules are asked at which moment, by running whole scenarios against a
 * test platform. Each scenario builds its own school with `setUp`, changes lists, settings or
 * types, gives passes through the service client and moves the shared clock forward so that
 * planned passes start. The result is mostly read from `isOut`, which asks whether a student has a
 * running pass now. The first table crosses each rule with each way of getting out, the second
 * covers overlapping times, and the remaining tests follow single situations such as late
 * students, overrides and corrections.
 */
import { Code, createClient } from '@connectrpc/connect';
import { addMinutes } from 'date-fns/addMinutes';
import { describe, expect, it } from 'vitest';
import { toDateTime } from '#domain/date/proto-date-converters.ts';
import { isPassRunning, passStatusOf } from '#domain/hall-pass/hall-pass-status.ts';
import type { MembershipListType } from '#domain/membership-list/membership-list-type.ts';
import type { SorlaSettings } from '#domain/setting/sorla-settings.ts';
import { HallPassManager } from '#generated/services/hall_pass_manager';
import { SCHOOL_MORNING, clock } from '../clock.ts';
import { documents } from '../hosted/documents.ts';
import { membershipLists } from '../membership-list/membership-lists.ts';
import { realtimeEventsOf } from '../notifications/notice-paths.ts';
import { notificationsOf } from '../notifications/notify.ts';
import { sorlaSettings } from '../sorla/sorla-settings.ts';
import { testPlatform } from '../test-platform.ts';
import { archiveCalls } from './archive-calls.ts';
import { grantPass } from './grant-pass.ts';
import { hallPassManager } from './hall-pass-manager.ts';
import { hallPasses } from './hall-passes.ts';

const [TEACHER, OTHER_TEACHER, OFFICE] = ['clara-whitlock', 'dele-adeyemi', 'helen-marchetti'];
const [MEI, LEILA, SAM] = ['mei-tanaka', 'leila-haddad', 'sam-bellweather'];
/**
 * IDs of pass types. The tables below change `types[0]` to affect restroom passes, so the first
 * stored type has to be the one with ID 1.
 */
const [RESTROOM, HEALTH] = [1, 2];
const MINUTE = 60_000;

/** A school in which nobody is out and no student is on a list. */
function setUp() {
  const { school, transportFor } = testPlatform([hallPassManager, archiveCalls], {
    now: SCHOOL_MORNING,
  });
  const { passes, types, blackouts } = hallPasses(school);
  // Emptied in place, because `hallPasses` hands out this array and the tests go on reading it. A
  // new array would leave the seeded passes in the store.
  passes.length = 0;
  const lists = membershipLists(school);
  // Replacing the value of an existing key while iterating over a Map is fine: it adds no entry,
  // so the loop still ends.
  for (const list of lists.values()) lists.set(list.id, { ...list, members: [] });
  const as = (hash: string) => createClient(HallPassManager, transportFor(hash));
  type Request = Parameters<ReturnType<typeof as>['createHallPass']>[0];

  /** Gives a pass that starts in so many minutes. Returns its ID, or undefined if it is refused. */
  const give = async (student: string, start = 0, fields: Omit<Request, '$typeName'> = {}) =>
    (
      await as(TEACHER).createHallPass({
        hallPassTypeId: RESTROOM,
        personHashIssuedTo: [student],
        hallPassDuration: 10,
        ...(start && { startDateTime: toDateTime(addMinutes(clock.now(), start)) }),
        ...fields,
      })
    ).hallPassIds[0];

  return {
    school,
    as,
    give,
    passes,
    types,
    blackouts,
    set: (settings: SorlaSettings) => Object.assign(sorlaSettings(school).settings, settings),
    enlist: (type: MembershipListType, ...members: string[]) => {
      // Takes the first list of the type and replaces its members. A second call for the same type
      // therefore drops those of the first, while lists of other types stay as they are.
      const list = [...lists.values()].find(({ listType }) => listType === type)!;
      lists.set(list.id, { ...list, members });
      return list.id;
    },
    // True if any pass of the student is running, not necessarily the one a test is about. Where a
    // student has two passes, a test has to check more than this.
    isOut: (student: string) =>
      passes.some(
        pass =>
          pass.recipientPersonView!.personHash === student &&
          isPassRunning(passStatusOf(pass, clock.now())),
      ),
  };
}
type School = ReturnType<typeof setUp>;
type Breach = (school: School) => unknown;

const OVERRIDE = { ignoreRestrictions: true };

/** How Mei may come to be out. Between planning and leaving, a rule begins to forbid it. */
const WAYS = {
  'a pass now': async (school: School, breach: Breach) => {
    await breach(school);
    await school.give(MEI);
  },
  'a pass for later': async (school: School, breach: Breach) => {
    await breach(school);
    await school.give(MEI, 5);
    // Moves the clock exactly to the planned start, at which the pass either begins or is refused.
    clock.advance(5 * MINUTE);
  },
  'its start': async (school: School, breach: Breach) => {
    await school.give(MEI, 5);
    await breach(school);
    clock.advance(5 * MINUTE);
  },
  '"Start"': async (school: School, breach: Breach) => {
    // An hour ahead, so that the pass can't start by itself and only the call below can let Mei
    // out.
    const hallPassId = (await school.give(MEI, 60))!;
    await breach(school);
    // A refusal rejects the call. It is swallowed here because the table judges by `isOut` alone,
    // so that all ways can be compared alike.
    await school
      .as(TEACHER)
      .startHallPass({ hallPassId })
      .catch(() => undefined);
  },
  'a correction of its start': async (school: School, breach: Breach) => {
    const id = (await school.give(MEI, 60))!;
    await breach(school);
    const hallPass = { id, typeId: RESTROOM, startDateTime: toDateTime(clock.now()) };
    await school
      .as(OFFICE)
      .updateHallPass({ hallPass: { hallPass } })
      .catch(() => undefined);
  },
  'an approval': async (school: School, breach: Breach) => {
    const hallPassId = (await school.give(MEI, 0, { teacherHash: OTHER_TEACHER }))!;
    await breach(school);
    await school
      .as(OTHER_TEACHER)
      .approveHallPass({ hallPassId })
      .catch(() => undefined);
  },
  'a check-in or behavior': async (school: School, breach: Breach) => {
    await breach(school);
    // Calls `grantPass` directly instead of going through the client, because no one asks for this
    // pass.
    grantPass(school.school, RESTROOM, MEI, TEACHER);
  },
};
type Way = keyof typeof WAYS;

/**
 * These three groups mirror "given", "leaving" and "automatic" in the `ASKED` table of the rules.
 * A change there needs the same change in the rows below.
 */
const GIVEN: readonly Way[] = ['a pass now', 'a pass for later'];
const LEAVING: readonly Way[] = [
  'its start',
  '"Start"',
  'a correction of its start',
  'an approval',
];
const AUTOMATIC: readonly Way[] = ['a check-in or behavior'];

/** Leila is out for longer than any planned pass. */
const leilaIsOut = ({ give }: School) => give(LEILA, 0, { hallPassDuration: 90 });

// prettier-ignore
it.each<[string, Breach, forbidden: readonly Way[]]>([
  ['nothing', () => undefined, []],
  ['kept apart', async s => (await leilaIsOut(s), s.enlist('NO_PARTY', MEI, LEILA)), [...GIVEN, ...LEAVING]],
  ['on "No Pass"', s => s.enlist('NO_PASS', MEI), [...GIVEN, ...LEAVING]],
  ['a blackout', s => (s.blackouts[1]!.active = true), [...GIVEN, ...LEAVING]],
  ['places at the destination', async s => (await leilaIsOut(s), s.types[0]!.maxSimultaneousPasses = 1), GIVEN],
  ['passes at once', async s => (await leilaIsOut(s), s.set({ PASS_MAX_ACTIVE_PASSES: 1 })), GIVEN],
  ["the type's list", s => (s.types[0]!.membershipListId = s.enlist('STICKER', LEILA)), GIVEN],
  ['a type that is switched off', s => (s.types[0]!.active = false), [...GIVEN, ...AUTOMATIC]],
  ['hall passes that are switched off', s => s.set({ PASS_HALLPASS_ENABLE: false }), [...GIVEN, ...AUTOMATIC]],
])('lets Mei out against the rule "%s" only where it is not asked', async (_, breach, forbidden) => {
  // Every way gets a fresh school, as the previous one has moved the clock and left passes behind.
  // The way is part of the compared pair so that a failure names it. With the rule "nothing", the
  // forbidden list is empty and Mei has to be out in all seven ways.
  for (const [way, leave] of Object.entries(WAYS)) {
    const school = setUp();
    await leave(school, breach);
    expect([way, school.isOut(MEI)]).toEqual([way, !forbidden.includes(way as Way)]);
  }
});

// prettier-ignore
it.each<[string, string, Breach, asksAboutLater: boolean]>([
  ['kept apart', LEILA, s => s.enlist('NO_PARTY', MEI, LEILA), true],
  ['one place at a time', MEI, () => undefined, false],
  ['places at the destination', LEILA, s => (s.types[0]!.maxSimultaneousPasses = 1), false],
  ['passes at once', LEILA, s => s.set({ PASS_MAX_ACTIVE_PASSES: 1 }), false],
])('asks the rule "%s" during a pass, and before a planned one only to keep students apart', async (_, second, limit, asksAboutLater) => {
  // Passes last 10 minutes. In the first round Mei is out from 1 to 11, so 6 falls into her pass
  // and 11 is free, because an end doesn't count as occupied. In the second she is out from 6 to
  // 16, and a pass from 1 to 11 begins before hers but runs into it.
  for (const [first, overlapping, after] of [[1, 6, 11], [6, 1, 16]] as const) {
    const school = setUp();
    await limit(school);
    expect(await school.give(MEI, first)).toBeDefined();
    // Most limits only count who is out at the moment a pass starts, so they refuse 6 after 1 but
    // not 1 before 6. Keeping students apart looks at the whole duration and refuses both.
    const isRefused = asksAboutLater || overlapping > first;
    expect((await school.give(second, overlapping)) === undefined).toBe(isRefused);
    expect(await school.give(second, after)).toBeDefined();
  }
});

describe('a planned pass whose student is kept apart from somebody who is late', () => {
  it('is refused, and says so to the student and the teacher', async () => {
    const { school, give, enlist, isOut, passes } = setUp();
    enlist('NO_PARTY', MEI, LEILA);
    await give(LEILA);
    // Accepted, because Leila's pass is due to end at 10, just when this one starts. It is refused
    // only later, when she hasn't come back.
    await give(MEI, 10);
    clock.advance(10 * MINUTE);
    expect([isOut(LEILA), isOut(MEI)]).toEqual([true, false]);
    expect(passes.at(-1)).toMatchObject({ status: 'Restricted', deniedByReason: 'No party group' });
    // Compares the complete list, so a second notice to either of them would fail as well.
    for (const hash of [MEI, TEACHER]) {
      expect(notificationsOf(school, hash).map(({ title, body }) => [title, body])).toEqual([
        ['Hall pass denied', 'Mei Tanaka: Restroom. No party group'],
      ]);
    }
  });

  it('starts if that was overridden, for either of them', async () => {
    for (const [first, second] of [
      [MEI, LEILA],
      [LEILA, MEI],
    ] as const) {
      const { give, enlist, isOut } = setUp();
      enlist('NO_PARTY', MEI, LEILA);
      await give(first, 5);
      // Runs from 1 to 11 and so overlaps the pass from 5 to 15. The override is on the second
      // pass only, yet the first has to start too: the rule skips another pass that names this one
      // in its `besidePassIds`.
      await give(second, 1, OVERRIDE);
      clock.advance(5 * MINUTE);
      expect([isOut(first), isOut(second)]).toEqual([true, true]);
    }
  });

  it('is refused if somebody else has only been let out beside another one', async () => {
    const { give, enlist, isOut } = setUp();
    enlist('NO_PARTY', MEI, LEILA, SAM);
    await give(LEILA);
    await give(MEI, 10);
    // Sam's override covers the passes that Sam's own overlaps. It doesn't cover Mei and Leila
    // with each other, so Mei is still refused at minute 10 because of Leila, who is late.
    await give(SAM, 9, OVERRIDE);
    clock.advance(10 * MINUTE);
    expect([LEILA, MEI, SAM].map(isOut)).toEqual([true, false, true]);
  });
});

it('lets the student with the earlier pass leave if two are kept apart only after planning', async () => {
  // With 5, both passes start in the same minute and the one given first wins. With 9, Mei is
  // already out. The clock jumps past both starts at once, so they have to be handled in order.
  for (const later of [5, 9]) {
    const { give, enlist, isOut } = setUp();
    await give(MEI, 5);
    await give(LEILA, later);
    enlist('NO_PARTY', MEI, LEILA);
    clock.advance(9 * MINUTE);
    expect([isOut(MEI), isOut(LEILA)]).toEqual([true, false]);
  }
});

it('keeps nobody in class because of a student who was refused just before', async () => {
  const { give, enlist, isOut } = setUp();
  await give(MEI, 5);
  await give(LEILA, 5);
  enlist('NO_PARTY', MEI, LEILA);
  // Mei comes first but is refused by her own rule, so she isn't out and must not count against
  // Leila at the same minute.
  enlist('NO_PASS', MEI);
  clock.advance(5 * MINUTE);
  expect([isOut(MEI), isOut(LEILA)]).toEqual([false, true]);
});

it.each(['"Start"', 'a correction'])(
  'lets them leave earlier than planned by %s, too',
  async how => {
    const { as, give, enlist, isOut } = setUp();
    const id = (await give(MEI, 5))!;
    await give(LEILA, 9);
    enlist('NO_PARTY', MEI, LEILA);
    const hallPass = { id, typeId: RESTROOM, startDateTime: toDateTime(SCHOOL_MORNING) };
    // Both branches let Mei out at minute 0, while Leila's pass is still planned for 9.
    if (how === '"Start"') await as(TEACHER).startHallPass({ hallPassId: id });
    else await as(OFFICE).updateHallPass({ hallPass: { hallPass } });
    clock.advance(9 * MINUTE);
    expect([isOut(MEI), isOut(LEILA)]).toEqual([true, false]);
  },
);

it('lets a student to the nurse although nobody has ended their restroom pass', async () => {
  const { give, isOut, passes } = setUp();
  await give(MEI);
  await give(MEI, 10, { hallPassTypeId: HEALTH });
  clock.advance(11 * MINUTE);
  // `isOut` alone would be satisfied by the restroom pass that is still running. That no pass has
  // a `deniedTime` shows that the second one was let through.
  expect(isOut(MEI) && passes.every(({ deniedTime }) => !deniedTime)).toBe(true);
});

it('leaves a pass or request as it is when "Start" or an approval is refused', async () => {
  const { as, give, enlist, passes } = setUp();
  const planned = (await give(MEI, 60))!;
  const requested = (await give(LEILA, 0, { teacherHash: OTHER_TEACHER }))!;
  enlist('NO_PASS', MEI, LEILA);
  // A deep copy, since the stored passes are changed in place and would otherwise be compared with
  // themselves.
  const before = structuredClone(passes);
  const refused = { code: Code.Aborted, rawMessage: 'No pass group' };
  const [start, approval] = [
    as(TEACHER).startHallPass({ hallPassId: planned }),
    as(OTHER_TEACHER).approveHallPass({ hallPassId: requested }),
  ];
  await expect(start).rejects.toMatchObject(refused);
  await expect(approval).rejects.toMatchObject(refused);
  expect(passes).toEqual(before);
});

it("tells the student's open page when a planned or running pass is corrected", async () => {
  const { school, as, give } = setUp();
  // Takes minutes relative to the school morning and returns the latest realtime event for Mei.
  const correct = async (id: number, start: number, end: number) => {
    const [startDateTime, endedTime] = [start, end].map(minutes =>
      toDateTime(addMinutes(SCHOOL_MORNING, minutes)),
    );
    const hallPass = { id, typeId: RESTROOM, startDateTime, endedTime };
    await as(OFFICE).updateHallPass({ hallPass: { hallPass } });
    const events = documents(school.region).list(realtimeEventsOf(MEI));
    return events.at(-1)!.data;
  };
  const id = (await give(MEI, 60))!;
  expect(await correct(id, 120, 130)).toMatchObject({ type: 'HALL_PASS_ACTIVE' });
  // Start and end are now both in the past, so the page has to hear that the pass is over.
  expect(await correct(id, -20, -10)).toMatchObject({ type: 'HALL_PASS_ENDED' });
});

it('still shows a student as out who is late with a pass that was moved', async () => {
  const { as, give, isOut, passes } = setUp();
  const id = (await give(MEI, 60))!;
  const { endedTime } = passes.at(-1)!;
  const startDateTime = toDateTime(addMinutes(SCHOOL_MORNING, 110));
  // Only the start moves, and the end is sent back as it was stored. At minute 140, half an hour
  // after the new start of a 10-minute pass that nobody has ended, Mei has to count as out.
  const hallPass = { id, typeId: RESTROOM, startDateTime, endedTime: { ...endedTime! } };
  await as(OFFICE).updateHallPass({ hallPass: { hallPass } });
  clock.advance(140 * MINUTE);
  expect(isOut(MEI)).toBe(true);
});
