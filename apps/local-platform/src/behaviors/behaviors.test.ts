/*
 * Exercises recording, correcting, access rights and reports of behaviors and consequences by
 * calling the generated service clients on a test platform. Scenes start from setUp, which picks a
 * student with two tardies on the counter, so that the next one reaches the step for the third.
 * The tests act as people of different roles, move the shared clock to let due dates pass, and
 * then read the school's stores directly: counters, consequences, points and outbox. They rely on
 * the stores keeping records in the order in which they were added.
 */
import { create } from '@bufbuild/protobuf';
import { createClient } from '@connectrpc/connect';
import { addDays } from 'date-fns/addDays';
import { describe, expect, it } from 'vitest';
import { toDateTime } from '#domain/date/proto-date-converters.ts';
import { ReportType } from '#domain/report/report-type.ts';
import { AutomationTriggersSchema } from '#generated/automation';
import { DateTimeSchema } from '#generated/common';
import type { Consequence } from '#generated/pbis';
import { AutomationManager } from '#generated/services/automation_manager';
import { CheckinManager } from '#generated/services/checkin_manager';
import { PbisManager } from '#generated/services/pbis_manager';
import { SorlaManager } from '#generated/services/sorla_manager';
import { StatsReportManager } from '#generated/services/stats_report_manager';
import { SCHOOL_MORNING, clock } from '../clock.ts';
import { hallPasses } from '../hall-pass/hall-passes.ts';
import { loadServices } from '../load-services.ts';
import { membershipLists } from '../membership-list/membership-lists.ts';
import { notificationsOf } from '../notifications/notify.ts';
import { outbox } from '../outbox.ts';
import { personFiles } from '../people/person-files.ts';
import { ledger } from '../points/ledger.ts';
import { smsQuota } from '../sms/send-texts.ts';
import { sorlaSettings } from '../sorla/sorla-settings.ts';
import { testPlatform } from '../test-platform.ts';
import { TARDY_POLICY, automationGroups, automationSteps, countersOf } from './automations.ts';
import { behaviorRecords } from './behavior-records.ts';
import { SeededType, behaviorTypes, consequenceTypes } from './behavior-types.ts';
import { recordConsequence } from './record-consequence.ts';
import { dueDateIn } from './stored-records.ts';

/**
 * Awaited at the top level, so that setUp stays synchronous and `ReturnType<typeof setUp>` is the
 * scene itself, not a promise.
 */
const services = await loadServices();
const DAY = 86_400_000;
const LATE_ARRIVAL = 1;
const { TARDY, PHONE, LUNCH, AFTER_SCHOOL, WARNING } = SeededType;

function setUp() {
  const { school, transportFor } = testPlatform(services, { now: SCHOOL_MORNING });
  const people = [...school.people.values()];
  // Takes the first person of the role who isn't archived. `as` uses it, too, so
  // `withRole('TEACHER')` is the very teacher for whom `as('TEACHER')` calls. The test of the No
  // Track list depends on that.
  const withRole = (role: string) => people.find(one => one.role === role && !one.isArchived)!;
  const as = (role: string) => {
    const transport = transportFor(withRole(role).hash);
    // The methods of a client are its own properties, so spreading merges the five into one
    // object. If two services had a method of the same name, the later one would win.
    return {
      ...createClient(PbisManager, transport),
      ...createClient(AutomationManager, transport),
      ...createClient(CheckinManager, transport),
      ...createClient(SorlaManager, transport),
      ...createClient(StatsReportManager, transport),
    };
  };
  const counts = () => countersOf(school, TARDY_POLICY.id);
  // A count of 2 makes the next tardy the third. The parent is needed because a test looks up
  // `parentHashes[0]` to find the email about the detention.
  const student = people.find(
    one => counts().get(one.hash)?.count === 2 && one.parentHashes.length,
  )!;
  const { byId } = behaviorRecords(school).consequences;
  // Taken before the test records anything. `given` tells new consequences from seeded ones by `id
  // > seeded`, which holds as long as the seeded IDs run from 1 up to the size of the map: with 40
  // seeded ones, the first new one would have ID 41.
  const seeded = byId.size;
  const given = () =>
    [...byId.values()].filter(one => one.id > seeded && one.studentHash === student.hash);
  const tardy = { typeId: TARDY, recipientIds: [student.hash] };
  return { school, as, withRole, student, counts, given, tardy };
}

describe('recording', () => {
  it('turns a third tardy into a detention, which escalates once when it is overdue', async () => {
    const { school, as, student, counts, given, tardy } = setUp();
    await as('TEACHER').createBehavior(tardy);

    expect(counts().get(student.hash)?.count).toBe(3);
    const [detention] = given();
    expect(detention).toMatchObject({
      typeId: LUNCH,
      automation: { name: 'Tardy Policy', stepName: 'Third tardy' },
      note: 'This is Tardy number 3, so you have a Lunch detention.',
      completeBy: new Date(2026, 4, 14, 23, 59, 59),
    });
    const parent = school.people.get(student.parentHashes[0]!)!;
    expect(outbox(school.region).find(({ to }) => to === parent.email)?.text).toContain(
      `${student.firstName} ${student.lastName} has been assigned Lunch detention`,
    );

    // One jump of thirty days passes the detention's due date on 14 May, that of its successor on
    // 19 May, and the first of June, when the counters are reset.
    clock.advance(30 * DAY);
    // Compares by identity, because an escalated consequence refers to the stored record that it
    // follows from, not to a copy or an ID. The match below also checks the length of the array,
    // so a second escalation would fail it.
    const escalated = given().filter(({ source }) => source === detention);
    // Three days after Thursday is Tuesday, because weekends don't count.
    expect(escalated).toMatchObject([
      { typeId: AFTER_SCHOOL, completeBy: new Date(2026, 4, 19, 23, 59, 59) },
    ]);
    expect(detention!.completedAt).toBeDefined();
    expect(counts().size, 'reset on the first of the month').toBe(0);
  });

  it('notifies the parents on record, unless they have opted out', async () => {
    const { school, as, student, tardy } = setUp();
    sorlaSettings(school).settings.ENABLE_SMS = true;
    const types = behaviorTypes(school);
    types.save({ ...types.require(TARDY), sendParentEmail: true, sendParentSms: true });
    // Each pair is one address in two spellings. The lists expected below hold just one of each,
    // so neither capitals in an email nor the separators in a phone number may make a second
    // recipient.
    const noted = {
      parentEmail: ['mum@home.example', 'Mum@Home.example'],
      parentPhone: ['555 0188', '555-0188'],
    };
    personFiles(school).change(student, noted);
    // The outbox has the newest message first, so `slice(0, -before)` cuts off the old ones at its
    // end. This needs at least one old message: with none, `slice(0, -0)` would always be empty.
    const before = outbox(school.region).length;
    const recipients = () =>
      outbox(school.region)
        .slice(0, -before)
        .filter(({ text }) => text.includes('Tardy'))
        .map(({ to }) => to);
    await as('TEACHER').createBehavior(tardy);
    expect(recipients()).toEqual(['mum@home.example', '555-0188']);

    personFiles(school).change(student, { disableParentNotification: true });
    await as('TEACHER').createBehavior(tardy);
    // Still the two messages about the first tardy, so the opt-out holds back the email as well as
    // the text.
    expect(recipients()).toHaveLength(2);

    personFiles(school).change(student, { disableParentNotification: false });
    // An exhausted quota stops the text but not the email. The new email comes first in the list
    // below, followed by the email and the text about the first tardy.
    smsQuota(school).maxSendCount = 0;
    await as('TEACHER').createBehavior(tardy);
    expect(recipients()).toEqual(['mum@home.example', 'mum@home.example', '555-0188']);
  });

  it('takes back what a deleted behavior has announced, awarded and counted', async () => {
    const { school, as, student, counts, tardy } = setUp();
    const announced = () =>
      notificationsOf(school, student.hash).filter(({ title }) => title === 'Tardy').length;
    const record = async () => {
      await as('TEACHER').createBehavior(tardy);
      // A Map keeps the order of insertion, so the last key is the behavior that was just
      // recorded.
      return [...behaviorRecords(school).behaviors.byId.keys()].at(-1)!;
    };
    const first = await record();
    expect([announced(), counts().get(student.hash)?.count]).toEqual([1, 3]);
    await as('OWNER').deleteBehavior({ id: first });
    expect([announced(), counts().get(student.hash)?.count]).toEqual([0, 2]);

    // A counter that was set since no longer contains the behavior.
    const second = await record();
    const automationIds = [TARDY_POLICY.id];
    // The second tardy has raised the counter from 2 to 3, and this sets it to 1. Taking the
    // deleted tardy off again would give 0, although the 1 doesn't include it.
    await as('OWNER').resetAllAutomations({ automationIds, counterValue: 1 });
    await as('OWNER').deleteBehavior({ id: second });
    expect(counts().get(student.hash)?.count).toBe(1);
  });

  it('counts corrections in both directions, and assigns no consequence twice', async () => {
    const { school, as, student, counts, given, tardy } = setUp();
    await as('TEACHER').createBehavior(tardy);
    const id = [...behaviorRecords(school).behaviors.byId.keys()].at(-1)!;
    const { behavior } = await as('OWNER').getBehavior({ id });
    // Sends the whole behavior as it was first read, with only the given fields replaced, and
    // returns the counter with the number of new consequences. `behavior` stays as it was read, so
    // one correction doesn't build on the last.
    const correct = async (changes: object) => {
      await as('OWNER').updateBehavior({ behavior: { behavior: { ...behavior!, ...changes } } });
      return [counts().get(student.hash)?.count, given().length];
    };
    // Type 1 isn't a tardy, so the counter drops from 3 to 2, while the detention stays. As a
    // tardy again it brings the counter back to 3, and the detention that is still there keeps a
    // second one from being assigned.
    expect(await correct({ pbisTypeId: 1 })).toEqual([2, 1]);
    expect(await correct({ pbisTypeId: TARDY })).toEqual([3, 1]);
    await as('OWNER').deleteBehavior({ id });
    await as('TEACHER').createBehavior(tardy);
    expect([counts().get(student.hash)?.count, given().length]).toEqual([3, 1]);

    // The office has taken the consequence back, too.
    const [second] = [...behaviorRecords(school).behaviors.byId.keys()].slice(-1);
    // Leaves the student without a new detention, so the one found at the end was assigned afresh.
    // A consequence that the office has taken back doesn't count as already assigned.
    await as('OWNER').deleteConsequence({ id: given()[0]!.id });
    await as('OWNER').deleteBehavior({ id: second! });
    await as('TEACHER').createBehavior(tardy);
    expect(given()).toHaveLength(1);
  });

  it('ends a cycle of overdue actions', async () => {
    const { school, as, given, tardy } = setUp();
    const types = consequenceTypes(school);
    const { overdueActionType, overdueActionDueDate } = types.require(LUNCH);
    // Makes the after-school detention lead back to the lunch detention, on the same terms on
    // which the lunch detention escalates.
    const back = { overdueActionId: LUNCH, overdueActionType, overdueActionDueDate };
    types.save({ ...types.require(AFTER_SCHOOL), ...back });
    await as('TEACHER').createBehavior(tardy);
    clock.advance(90 * DAY);
    // Follows `source` back to the consequence that started the chain. Filtering by this root
    // leaves out consequences that have come from elsewhere while the clock moved on.
    const root = (one = given()[0]!): unknown => (one.source ? root(one.source) : one);
    const first = given().find(({ automation }) => automation);
    const chain = given().filter(one => root(one) === first);
    // Lunch detention leads to after-school detention, and that back to lunch detention once. The
    // second lunch detention has long been overdue after 90 days, yet nothing follows it.
    expect(chain.map(({ typeId }) => typeId)).toEqual([LUNCH, AFTER_SCHOOL, LUNCH]);
  });

  it('counts but fires nothing while consequences are off', async () => {
    const { school, as, student, counts, given, tardy } = setUp();
    sorlaSettings(school).settings.BM_CONSEQUENCE_ENABLE = false;
    await as('TEACHER').createBehavior(tardy);
    expect([counts().get(student.hash)?.count, given()]).toEqual([3, []]);
  });

  it('issues the hall pass of the type, and takes the points back on archiving', async () => {
    const { school, as, student, tardy } = setUp();
    const [passType] = hallPasses(school).types;
    const types = behaviorTypes(school);
    types.save({ ...types.require(TARDY), hallPassTypeId: passType!.id });
    await as('TEACHER').createBehavior(tardy);
    expect(hallPasses(school).passes.at(-1)?.recipientPersonView?.personHash).toBe(student.hash);

    const { id } = [...behaviorRecords(school).behaviors.byId.values()].at(-1)!;
    // A points entry names its cause as `behavior:` and the ID. Each call searches the ledger
    // anew, so undefined means that the entry is gone, not that it was set to 0.
    const points = () =>
      [...ledger(school).entries.values()].find(one => one.source === `behavior:${id}`)?.points;
    expect(points()).toBe(-1);
    await as('OWNER').deleteBehavior({ id });
    expect(points()).toBeUndefined();
  });

  it('imports by exact ID, tells each student once, and reports the refused rows', async () => {
    const { school, as, student } = setUp();
    // The first row makes 3 records and the email in capitals 1, which gives the 4 below. The
    // middle row lacks the first character of the ID and must be refused instead of matching as
    // part of a number. Its index is 1 because rows count from 0.
    const people = [
      { studentId: student.studentId, count: 3 },
      { studentId: student.studentId.slice(1) },
      { email: student.email.toUpperCase() },
    ];
    let last;
    // Reads the stream to its end and keeps the last message, which has the final totals. The
    // import only goes on while somebody reads it, so the loop is needed even without a body.
    for await (last of as('OWNER').importBehaviors({ behaviorId: 1, people }));
    expect(last).toMatchObject({ totalCreated: 4, totalSkipped: 1, error: [{ index: 1 }] });
    const { name } = behaviorTypes(school).require(1);
    const titles = notificationsOf(school, student.hash).map(({ title }) => title);
    expect(titles.filter(title => title.startsWith(name))).toEqual([`${name} (4 times)`]);
  });

  // Each case has a name, the number of automation steps to set up, and an action. Together they
  // must make three detentions: one step fires for each of three tardies in the import, and three
  // steps fire for one tardy or check-in. In the case of the due dates, three overdue consequences
  // cause them instead.
  it.each<[string, number, (scene: ReturnType<typeof setUp>) => Promise<unknown>]>([
    [
      'an import',
      1,
      async ({ as, student: { studentId } }) => {
        const rows = { behaviorId: TARDY, people: [{ studentId, count: 3 }] };
        for await (const { error } of as('OWNER').importBehaviors(rows)) expect(error).toEqual([]);
      },
    ],
    ['one behavior', 3, ({ as, tardy }) => as('TEACHER').createBehavior(tardy)],
    [
      'a corrected behavior',
      3,
      async ({ school, as, tardy }) => {
        // Type 1 doesn't count as a tardy, so it is the correction below that fires the three
        // steps.
        await as('OWNER').createBehavior({ ...tardy, typeId: 1 });
        const id = [...behaviorRecords(school).behaviors.byId.keys()].at(-1)!;
        const { behavior } = await as('OWNER').getBehavior({ id });
        const corrected = { ...behavior!, pbisTypeId: TARDY };
        await as('OWNER').updateBehavior({ behavior: { behavior: corrected } });
      },
    ],
    [
      'the due date of three others',
      1,
      async ({ school, as, student }) => {
        const types = consequenceTypes(school);
        const overdueAction = { overdueActionId: LUNCH, overdueActionType: 'ADDITIONAL' };
        types.save({ ...types.require(AFTER_SCHOOL), ...overdueAction });
        // Due today, so that moving the clock by two days makes all three overdue.
        const [studentHash, completeBy] = [student.hash, dueDateIn(0, clock.now())];
        const consequences = {
          type: AFTER_SCHOOL,
          issuedTo: [studentHash],
          completeBy: toDateTime(completeBy),
        };
        // The same call twice on purpose, because each makes a record of its own. With the one
        // that is recorded directly, three after-school detentions fall due together.
        await as('OWNER').createConsequences({ consequences });
        await as('OWNER').createConsequences({ consequences });
        // As an automation gives it.
        recordConsequence(school, { typeId: AFTER_SCHOOL, studentHash, completeBy });
        clock.advance(2 * DAY);
      },
    ],
    [
      'a check-in',
      3,
      async ({ school, as, student }) => {
        const groups = automationGroups(school);
        // Replaces the triggers of the tardy policy, so that a check-in with this reason raises
        // its counter.
        const triggers = create(AutomationTriggersSchema, {
          checkinReason: [{ id: LATE_ARRIVAL }],
        });
        groups.save({ ...groups.require(TARDY_POLICY.id), triggers });
        const checkin = { checkinReasonId: LATE_ARRIVAL, peopleHashes: [student.hash] };
        await as('OWNER').checkin(checkin);
      },
    ],
  ])('tells parents once of three detentions that %s triggers', async (_, steps, record) => {
    const scene = setUp();
    const { region } = scene.school;
    const all = automationSteps(scene.school);
    const third = all.all()[1]!;
    // With a threshold of 1 and a repeat after every 1, the step fires at each count. The student
    // starts at 2, so the import of three tardies fires it at 3, 4 and 5.
    const eachTime = { ...third, threshold: 1, repeatEvery: { ...third.repeatEvery!, value: 1 } };
    all.save(eachTime);
    // Saving with the ID 0 creates another step. For 3 steps the loop runs twice, which makes
    // three with the changed original; for 1 it doesn't run.
    for (let more = steps; more > 1; more--) all.save({ ...eachTime, id: 0 });
    const before = outbox(region).length;
    await record(scene);
    // The newest messages come first, so those sent by `record` have the indexes below the growth
    // of the outbox. If it grew from 10 to 12, these would be 0 and 1.
    const texts = outbox(region).flatMap(({ text }, index) =>
      index < outbox(region).length - before && text.includes('Lunch detention') ? text : [],
    );
    expect(texts).toEqual([expect.stringContaining('Lunch detention (3 times)')]);
  });

  it('tells the others of an import when a student is deleted meanwhile', async () => {
    const { school, as, student } = setUp();
    const left = { ...student, hash: 'left', studentId: '990001', email: 'left@mail.example' };
    school.people.set(left.hash, left);
    // These two rows and 100 unknown ones make 102, so the import in its batches of 100 pauses
    // once, at index 100. By then both students have their records, but nobody has been told. A
    // count of 100 is also the largest that a row may have.
    const rows = [{ studentId: left.studentId }, { studentId: student.studentId, count: 100 }];
    const people = [...rows, ...Array.from({ length: 100 }, () => ({ studentId: 'unknown' }))];
    for await (const { progress } of as('OWNER').importBehaviors({ behaviorId: 1, people })) {
      // The pause reports 100 / 102, about 0.98, and only the final report has 1. So the student
      // disappears after the recording and before the notices, and that must not keep the other
      // student's notice from going out.
      if (progress < 1) school.people.delete(left.hash);
    }
    const titles = notificationsOf(school, student.hash).map(({ title }) => title);
    expect(titles).toContainEqual(expect.stringMatching(/\(100 times\)$/));
  });

  it('takes an empty list of people as nobody when setting counters', async () => {
    const { as, student, counts } = setUp();
    // Leaves out the people, which arrive as an empty list, because protobuf doesn't tell an empty
    // repeated field from one that wasn't set. The 2 from setUp must survive.
    await as('OWNER').resetAllAutomationsForPeople({ automationIds: [TARDY_POLICY.id] });
    expect(counts().get(student.hash)?.count).toBe(2);
  });

  it('resets the counters of students, too, whose first tardy is only corrected later', async () => {
    const { school, as, student, counts } = setUp();
    // Without a counter, there is nothing that the reset could set to 0 for this student. It must
    // apply all the same: the behavior is a day older than the reset, so correcting it to a tardy
    // afterwards gives 0, not 1.
    counts().delete(student.hash);
    await as('TEACHER').createBehavior({ typeId: PHONE, recipientIds: [student.hash] });
    const id = [...behaviorRecords(school).behaviors.byId.keys()].at(-1)!;
    clock.advance(DAY);
    await as('OWNER').resetAutomationCounters({});
    const { behavior } = await as('OWNER').getBehavior({ id });
    await as('OWNER').updateBehavior({
      behavior: { behavior: { ...behavior!, pbisTypeId: TARDY } },
    });
    expect(counts().get(student.hash)?.count).toBe(0);
  });
});

describe('correcting', () => {
  function setUpRecord() {
    const { school, as, student, given } = setUp();
    const give = async (type: number, completeBy?: Date) => {
      const { consequence } = await as('OWNER').createConsequences({
        consequences: {
          type,
          issuedTo: [student.hash],
          completeBy: completeBy && toDateTime(completeBy),
        },
      });
      return consequence[0]!;
    };
    // Sends the consequence as the test passes it in, with the change on top. A test that passes
    // an earlier answer therefore also sends the earlier values of the other fields.
    const update = async (consequence: Consequence, change: Partial<Consequence>) => {
      const changed = { ...consequence, ...change };
      const answer = await as('OWNER').updateConsequence({ consequence: { consequence: changed } });
      return answer.consequence!.consequence!;
    };
    return { school, as, student, given, give, update };
  }
  const sent = (date: Date) => create(DateTimeSchema, toDateTime(date));
  // In an update, the epoch as the completion date means that the consequence is not completed.
  const OPEN = { completedAt: sent(new Date(0)) };

  it('punishes nobody again for a detention whose due date has passed', async () => {
    const { as, given, give, update } = setUpRecord();
    const detention = await give(LUNCH, new Date(SCHOOL_MORNING.getTime() + DAY));
    await as('OWNER').completeConsequence({ id: detention.id });
    // On day 7, the detention that was due on day 1 is reopened. It shows as overdue, but its due
    // date was already past at that moment, so nothing follows from it.
    clock.advance(7 * DAY);
    expect((await update(detention, OPEN)).status).toBe('Overdue');
    // Due on day 0 but only given on day 7, so this one was late from the start and doesn't
    // escalate either.
    await give(LUNCH, SCHOOL_MORNING);
    clock.advance(DAY);
    expect(given().map(({ typeId }) => typeId)).toEqual([LUNCH, LUNCH]);

    // A due date in the future makes the detention count again. It has one day left, and after two
    // days the after-school detention follows. The other lunch detention still has no successor.
    await update(detention, { ...OPEN, completeBy: sent(addDays(clock.now(), 1)) });
    clock.advance(2 * DAY);
    expect(given().map(({ typeId }) => typeId)).toEqual([LUNCH, LUNCH, AFTER_SCHOOL]);
  });

  it('reopens a detention if all that followed from it is archived', async () => {
    const { school, as, given, give } = setUpRecord();
    const types = consequenceTypes(school);
    const { overdueActionType } = types.require(LUNCH);
    const afterSchool = types.require(AFTER_SCHOOL);
    // Adds a third link to the chain: the lunch detention leads to the after-school detention, and
    // that to a warning.
    types.save({ ...afterSchool, overdueActionType, overdueActionId: WARNING });
    await give(LUNCH, new Date(SCHOOL_MORNING.getTime() + DAY));
    clock.advance(10 * DAY);
    const [, ...followed] = given();
    expect(followed.map(({ typeId }) => typeId)).toEqual([AFTER_SCHOOL, WARNING]);
    // Escalating had completed the lunch detention. With both successors archived nothing stands
    // in for it any more, so its completion is taken back.
    await as('OWNER').deleteConsequence({ ids: followed.map(({ id }) => id) });
    expect(given()).toMatchObject([{ typeId: LUNCH, completedAt: undefined }]);
  });

  it('completes what is left of a selection after a colleague has archived some of it', async () => {
    const { as, given, give } = setUpRecord();
    const ids = [(await give(LUNCH)).id, (await give(LUNCH)).id];
    await as('OWNER').deleteConsequence({ id: ids[0]! });
    await as('OWNER').completeConsequence({ ids });
    expect(given().map(({ id, completedAt }) => [id, !!completedAt])).toEqual([[ids[1], true]]);
    // An archived ID is passed over among others, but a request with nothing left to complete
    // fails, so the caller doesn't take it for done.
    await expect(as('OWNER').completeConsequence({ ids: ids.slice(0, 1) })).rejects.toThrow();
  });

  it('lets only kinds that somebody completes be open or overdue', async () => {
    const { give, update } = setUpRecord();
    const warning = await give(WARNING);
    expect(warning.status).toBe('Completed');
    // A warning is complete as soon as it is given. When it turns into a lunch detention it must
    // lose that completion, or it would pass as served without anybody having confirmed it.
    const detention = await update(warning, { typeId: LUNCH });
    expect(detention.status).toBe('Not completed');
    expect(detention.completedByPerson).toBeUndefined();
    const served = await update(detention, { completedAt: sent(clock.now()) });
    expect(served.completedByPerson).toBeDefined();

    // Due a day before it is given, so it is overdue at once. A warning has nothing to serve, so
    // the change of type completes it.
    const late = await give(LUNCH, new Date(SCHOOL_MORNING.getTime() - DAY));
    expect(late.status).toBe('Overdue');
    expect((await update(late, { typeId: WARNING })).status).toBe('Completed');
  });

  it('moves the class and the points with the date, and keeps their number', async () => {
    const { school, as, student, tardy } = setUp();
    behaviorTypes(school).save({ ...behaviorTypes(school).require(TARDY), points: -2 });
    await as('TEACHER').createBehavior(tardy);
    // Changes the points of the type after the behavior was recorded with -2. Correcting the date
    // must move that entry as it is, not work it out anew as -5.
    behaviorTypes(school).save({ ...behaviorTypes(school).require(TARDY), points: -5 });
    const id = [...behaviorRecords(school).behaviors.byId.keys()].at(-1)!;
    const { behavior } = await as('OWNER').getBehavior({ id });
    // Months count from 0, so this is 1 April at 10:00. Another class meets at that time, which is
    // why the period changes from "Flex 2" to "3".
    const date = new Date(2026, 3, 1, 10);
    const answer = await as('OWNER').updateBehavior({
      behavior: { behavior: { ...behavior!, createdAt: sent(date) } },
    });
    const classes = [behavior, answer.behavior?.behavior].map(one => one?.currentClass?.period);
    expect(classes).toEqual(['Flex 2', '3']);
    expect([...ledger(school).entries.values()].at(-1)).toMatchObject({
      personHash: student.hash,
      points: -2,
      date,
    });
  });
});

describe('rights', () => {
  type Scene = ReturnType<typeof setUp>;
  const give = ({ as, tardy }: Scene, typeId: number = TARDY) =>
    as('TEACHER').createBehavior({ ...tardy, typeId });

  it.each<[string, (scene: Scene) => Promise<unknown>]>([
    ['a restricted type', scene => give(scene, 12)],
    ['an inactive type', scene => give(scene, 6)],
    [
      'a teacher while the switch is off',
      scene => {
        sorlaSettings(scene.school).settings.PBIS_TEACHERS_TRACK = false;
        return give(scene);
      },
    ],
    [
      'a teacher on the No Track list',
      scene => {
        const lists = membershipLists(scene.school);
        const members = [scene.withRole('TEACHER').hash];
        // Takes the remaining fields from the first list, because only the kind and the members
        // matter here.
        lists.set(0, { ...[...lists.values()][0]!, id: 0, listType: 'NO_TRACK', members });
        return give(scene);
      },
    ],
    ['a teacher who archives', ({ as }) => as('TEACHER').deleteBehavior({ id: 1 })],
    ['a teacher who resets', ({ as }) => as('TEACHER').resetAutomationCount({ id: 1 })],
    [
      "a student who reads another's records",
      ({ as, withRole }) =>
        as('STUDENT').getStudentToolsBehaviors({ personHash: withRole('STUDENT_LEADER').hash }),
    ],
  ])('refuses %s', async (_, attempt) => {
    // ConnectError puts its code into the message. Either of these two counts as a refusal, while
    // an error such as a missing record fails the test.
    await expect(attempt(setUp())).rejects.toThrow(/permission_denied|failed_precondition/);
  });

  it('keeps the restriction of a type saved without one, and hides admin addresses', async () => {
    const { as } = setUp();
    // Saves type 12 without a word about its restriction. If that cleared it, the type would turn
    // up among those that a teacher may use.
    await as('OWNER').updateType({
      type: { id: 12, name: 'Vaping', active: true, adminEmail: ['dean@school.example'] },
    });
    const { types } = await as('TEACHER').getTypes({ getPermittedOnly: true });
    expect(types.map(({ id }) => id)).not.toContain(12);
    expect((await as('STUDENT').getType({ id: 12 })).type?.adminEmail).toEqual([]);
  });
});

describe('reports', () => {
  // Derived from the report types, so a new one with this prefix is tested without a change here.
  const types = Object.values(ReportType).filter(type => type.startsWith('pbis_'));

  it.each(types)('%s has rows, also for a deleted type', async reportType => {
    const { as } = setUp();
    // The seeded records still refer to both deleted types, so a report has to look them up in a
    // way that also finds deleted ones. `require` would throw.
    await as('OWNER').deleteType({ id: 1 });
    await as('OWNER').deleteConsequenceType({ id: LUNCH });
    const { info } = await as('OWNER').getReport({ reportType, pbisFilters: { limit: 50 } });
    expect(info.length).toBeGreaterThan(0);
  });

  it("lists as many of today's records as the type counts, whatever other filters say", async () => {
    const { as } = setUp();
    const today = toDateTime(clock.now());
    const { type } = await as('OWNER').getType({ id: TARDY });
    // `pageToken` is compared as the total number of matching records. The `consequenceId` is the
    // other filter, which must not reduce it.
    const { pageToken } = await as('OWNER').getReport({
      reportType: ReportType.PBIS_HISTORY,
      pbisFilters: { startDate: today, endDate: today, behaviorType: [TARDY], consequenceId: 1 },
    });
    expect(pageToken).toBe(type!.dailyBehaviorCount);
    // Without this, 0 records and a count of 0 would pass as equal.
    expect(pageToken).toBeGreaterThan(0);
  });

  it('answers a page of 100,000 records within half a second of processor time', async () => {
    const { school, as } = setUp();
    const { byId, newId } = behaviorRecords(school).behaviors;
    // Copies records under new IDs until there are 100,000. When the seeded ones are used up,
    // `from` goes on to the copies, which needs IDs that run from 1 without gaps.
    for (let from = 1; byId.size < 100_000; from++) {
      const id = newId();
      byId.set(id, { ...byId.get(from)!, id });
    }
    // Starts after the records were copied, so that only the report is measured. This is the
    // processor time of the thread, not time on the clock, so a busy machine hardly distorts it.
    const before = process.threadCpuUsage();
    await as('OWNER').getReport({
      reportType: ReportType.PBIS_HISTORY,
      pbisFilters: { limit: 100 },
      sortBy: { column: 'name', direction: 'asc' },
    });
    // The usage is in microseconds, so dividing it by 1000 gives milliseconds.
    expect(process.threadCpuUsage(before).user / 1000).toBeLessThan(500);
  });
});
