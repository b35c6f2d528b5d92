/*
 * Runs the local platform through service clients and checks what the rest of it does once a
 * person is archived, deleted, renamed, or given another address, role or school. Each row of the
 * table names an event and its result, and holds a function that gets its own world from `open`
 * and returns a value to compare with the expected one. Most rows prepare something first, such as
 * a registration, a report or a mail setting, then change the person, then read again. Helpers
 * that return a function let a row read at the moment it chooses, and times follow from the shared
 * `clock`.
 */
import { type Client, createClient } from '@connectrpc/connect';
import type { DescService } from '@bufbuild/protobuf';
import { addMinutes } from 'date-fns/addMinutes';
import { subDays } from 'date-fns/subDays';
import { expect, it } from 'vitest';
import { toDate, toDateTime } from '#domain/date/proto-date-converters.ts';
import { HallPassErrorType } from '#domain/hall-pass/hall-pass-error-type.ts';
import { passStatusOf } from '#domain/hall-pass/hall-pass-status.ts';
import { Permission } from '#domain/role/permission.ts';
import { ScheduledReportFrequency } from '#domain/scheduled-report/scheduled-report-frequency.ts';
import { StatusCode } from '#generated/common';
import type { PersonUpdate } from '#generated/people';
import { CheckinManager } from '#generated/services/checkin_manager';
import { HallPassManager } from '#generated/services/hall_pass_manager';
import { FlexTimeManager } from '#generated/services/flex_time_manager';
import { MembershipListManager } from '#generated/services/membership_list_manager';
import { PbisManager } from '#generated/services/pbis_manager';
import { PeopleAdminManager } from '#generated/services/people_admin_manager';
import { PeopleManager } from '#generated/services/people_manager';
import { PointsManager } from '#generated/services/points_manager';
import { RegistrationManager } from '#generated/services/registration_manager';
import { SorlaGroup } from '#generated/services/sorla_group';
import { SorlaManager } from '#generated/services/sorla_manager';
import { StatsReportManager } from '#generated/services/stats_report_manager';
import { StudentScheduleManager } from '#generated/services/student_schedule_manager';
import { SeededType, behaviorTypes } from '../behaviors/behavior-types.ts';
import { recordBehavior } from '../behaviors/record-behavior.ts';
import { SCHOOL_MORNING, clock } from '../clock.ts';
import { flexStore } from '../flex-time/flex-store.ts';
import { hallPasses } from '../hall-pass/hall-passes.ts';
import { loadServices } from '../load-services.ts';
import { membershipLists } from '../membership-list/membership-lists.ts';
import { classes } from '../my-class/classes.ts';
import { notificationsOf } from '../notifications/notify.ts';
import { outbox } from '../outbox.ts';
import { hasPermission } from '../roles/permissions-of.ts';
import { sis } from '../rostering/sis.ts';
import { pastReports } from '../scheduled-reports/past-reports.ts';
import type { School } from '../school.ts';
import { DEMO_STUDENT } from '../seed/demo-student.ts';
import { accounts } from '../session/accounts.ts';
import { sorlaSettings } from '../sorla/sorla-settings.ts';
import { testPlatform } from '../test-platform.ts';
import { storePerson } from './people-events.ts';
import { personFiles } from './person-files.ts';

/**
 * Loaded once, before the table, and passed to `testPlatform` by each case.
 */
const services = await loadServices();
const [OWNER, CLARA, MEI, IVO] = ['helen-marchetti', 'clara-whitlock', 'mei-tanaka', 'ivo-petrov'];
const [THEO, KARIN, JONAS] = ['theo-lindqvist', 'karin-lindqvist', 'jonas-kowalczyk'];
/**
 * These two are addresses, while the other constants for people hold hashes. A call that needs the
 * hash of the second one spells it out as a literal.
 */
const [PER, RAVI] = ['per.lindqvist@home.example', 'ravi.menon@mapleridge.example'];
/**
 * The rows that move people between two schools pass DISTRICT_OWNER as their last element, so that
 * `open` signs in somebody above both schools. PAVEL starts in 'ridgeline-high'.
 */
const [DISTRICT_OWNER, PAVEL] = ['vincent-amari', 'pavel-holt'];
/**
 * The second one creates the reports in the district rows, and the first is the colleague who
 * stays behind. `as const` makes this a tuple, so an element can be read by index without a `!`.
 */
const HIGH_MANAGERS = ['bettina-krause', 'soraya-nielsen'] as const;

/** Signs in somebody who may change and delete everybody in their school or district. */
function open(owner = OWNER) {
  // The clock starts at SCHOOL_MORNING, and the rows count from there: yesterday is one day before
  // it, and a planned pass starts 30 or 60 minutes after it.
  const { school, transportFor } = testPlatform(services, { caller: owner, now: SCHOOL_MORNING });
  const permissionOverrides = { [Permission.PEOPLE_DELETE]: true };
  // Stores a copy of the owner, with this one override in place of whatever overrides were there.
  // It has to happen before a row calls `remove`, which deletes as this owner.
  school.people.set(owner, { ...school.people.get(owner)!, permissionOverrides });
  // Without a second argument the client acts as the owner. Rows name another caller where the
  // result depends on who asks, as with passes, requests and past reports.
  const as = <S extends DescService>(service: S, caller = owner): Client<S> =>
    createClient(service, transportFor(caller));
  const people = as(PeopleManager);
  // The reply carries its own status, so a call can fail without throwing. Checking it here stops
  // a row at the step that failed, before a change that never happened leads to a misleading
  // result.
  const succeeds = async (call: Promise<{ status: StatusCode }>) =>
    expect((await call).status).toBe(StatusCode.OK);
  return {
    school,
    as,
    archive: (...hash: string[]) => succeeds(people.archivePeople({ hash })),
    remove: (...hash: string[]) => succeeds(people.deletePeople({ hash })),
    // Rows use this both for somebody new and for somebody who returns. The address can be the
    // same in both cases, and then only the name tells them apart.
    add: (firstName: string, lastName: string, emailAddress: string, accountRoleType = 'STAFF') =>
      succeeds(
        people.createPeople({
          people: [{ identity: { firstName, lastName, emailAddress }, accountRoleType }],
        }),
      ),
    // Sends just the given fields for one person. `$typeName` is left out of the type because
    // generated messages carry it, while the rows pass plain objects. Nested fields need a cast
    // for the same reason.
    update: (hash: string, change: Omit<Partial<PersonUpdate>, '$typeName'>) =>
      succeeds(people.updatePeople({ people: [{ ...change, personHash: { value: hash } }] })),
  };
}
type World = ReturnType<typeof open>;

/** Somebody who has left may still belong to another school, where they get a new address. */
const changeElsewhere = ({ school }: World, hash: string, email: string) =>
  accounts(school.region).changeEmail(hash, email);

/** The names of those whose requests to join a group the person has been told about. */
const requestsFor = (school: School, personHash: string) =>
  notificationsOf(school, personHash)
    .flatMap(({ body }) => /(.*) asks to join$/.exec(body)?.[1] ?? [])
    .sort();

/** Schedules the hall passes of each week, runs it once after `change`, and returns the result. */
async function scheduleReport(
  { school, as }: World,
  creator: string,
  email: string[],
  change: () => Promise<unknown>,
) {
  // The report keeps the creator who is signed in here and a list of plain addresses. It is due on
  // Tuesday at 11:00, so the hour added below has to carry the clock past that time.
  const { scheduledReport } = await as(StatsReportManager, creator).upsertScheduledReport({
    scheduledReport: {
      name: 'Hall passes',
      reportType: 'hall_pass_history',
      filters: { case: 'hallPassFilters', value: {} },
      frequency: ScheduledReportFrequency.Weekly,
      day: 'Tuesday',
      time: '11:00',
      deliveryType: ['email'],
      email,
      active: true,
    },
  });
  // Comes after scheduling and before the clock moves, so the run meets the people as they are
  // after the change.
  await change();
  // One hour in milliseconds. The run is looked up right afterwards without waiting, so it has to
  // exist as soon as this call returns.
  clock.advance(3_600_000);
  const isRun = (run: { scheduledReportId: number }) =>
    run.scheduledReportId === scheduledReport!.id;
  // If the report did not run, this is undefined despite the `!`, and the row fails when it reads
  // the recipients or the file.
  return {
    run: pastReports(school).all.find(isRun)!,
    // Asks the service anew at each call, as the given person. A row can therefore compare what
    // somebody sees before and after a later change.
    isShownTo: async (hash: string) => {
      const { pastReports: runs } = await as(StatsReportManager, hash).listPastReports({});
      return runs.some(isRun);
    },
  };
}

/**
 * Ids of FlexTime periods: one that is over, one that is going on, and one still to come. What
 * archiving does to a registration depends on which of them it belongs to.
 */
const [ENDED, RUNNING, COMING] = [501, 502, 503];
const [ROBOTICS, ADVISORY, BASKETBALL_OF_HIGH] = [103, 105, 106];

/** Registers a student, and returns a function that reads who is registered for the activity. */
async function register({ school, as }: World, student: string, activityId: number, at = COMING) {
  // An instance is one activity in one period, so both ids are needed to find it. If the pair
  // doesn't exist, taking `id` from undefined throws here.
  const { id } = [...flexStore(school).instances.values()].find(
    one => one.activityId === activityId && one.periodId === at,
  )!;
  const flexTime = as(RegistrationManager);
  const place = { case: 'activityInstanceId', value: id } as const;
  const options = { bypassRestrictions: true };
  const { error } = await flexTime.assign({ personHash: [student], id: place, ...options });
  // Errors come back in the reply. Without this check, a student who was never registered would
  // look just like one who has left the activity, and rows that expect `false` would pass for the
  // wrong reason.
  expect(error).toEqual([]);
  // Reads the registrations again at each call, so it shows the state after whatever the row has
  // done since.
  return async () => {
    const { persons } = await flexTime.getRegisteredPeople({ id });
    return persons.some(({ person }) => person?.personHash === student);
  };
}

const newEmail = (newString: string) => ({ email: { newString } as PersonUpdate['email'] });

/** Returns a function that records a behavior, and returns the addresses to which mails go. */
function reportOn({ school }: World, studentHash: string) {
  // Looks up the type itself and changes it in place below, so the setting holds for later
  // behaviors of this type, whoever the student is. The row about texts relies on this when it
  // adds `sendParentSms` to the same type.
  const type = behaviorTypes(school).find(SeededType.TARDY)!;
  // The address is entered when `reportOn` is called, not when mails are sent. Calling it before
  // or after somebody leaves therefore decides whose address this is, and the rows choose the
  // order with care.
  Object.assign(type, { sendAdminEmail: true, adminEmail: [RAVI] });
  return () => {
    const mails = outbox(school.region);
    const earlier = mails.length;
    recordBehavior(school, { typeId: type.id, studentHash });
    // New mails are at the front of the outbox. If it held 4 and now holds 7, the first 3 are the
    // new ones. `mails` has to be the live array for this, since its length is read again.
    // Duplicates are dropped but the order stays, so `at(-1)` in the rows is the address that was
    // mailed first.
    return [...new Set(mails.slice(0, mails.length - earlier).map(({ to }) => to))];
  };
}

/**
 * Somebody who has left can still have the same address, so archived people are passed over. Rows
 * need this because `add` returns no hash.
 */
const holderOf = ({ school }: World, address: string) =>
  [...school.people.values()].find(one => one.email === address && !one.isArchived)!.hash;

/** Gives the address of somebody who has left to Nora Quist, who gets mails about behaviors. */
async function handOverAddress(world: World) {
  // The order matters: the first holder leaves, the second gets the address, and only then is it
  // entered for mails. The entry therefore belongs to the second person, which the two rows that
  // use this depend on.
  await world.archive('ravi-menon');
  await world.add('Nora', 'Quist', RAVI);
  return reportOn(world, THEO);
}

// prettier-ignore
it.each<[happened: string, shown: string, run: (world: World) => Promise<unknown>, expected: unknown, owner?: string]>([
  ['a parent is archived', 'they get no more mails about their child', async world => {
    // The student has two parents who get mails. After one is archived, the other's address and
    // the one entered for the behavior type have to remain, so the row also shows that nothing
    // else was lost.
    const sendMails = reportOn(world, THEO);
    await world.archive(KARIN);
    return sendMails();
  }, [PER, RAVI]],
  ['a parent is deleted', 'they get no more mails about their child', async world => {
    const sendMails = reportOn(world, THEO);
    // The parent has a new address by the time they are deleted. The exact list expected below has
    // room for neither the old one nor the new one.
    await world.update(KARIN, newEmail('karin@mail.example'));
    await world.remove(KARIN);
    return sendMails();
  }, [PER, RAVI]],
  ['a parent gets a new address', 'mails about their child go there', async world => {
    const sendMails = reportOn(world, THEO);
    // This change has nothing to do with addresses. It makes sure that saving the student first
    // doesn't cut the tie to the parent, whose new address still has to be followed afterwards.
    await world.update(THEO, { disabledDm: { newBool: true } as PersonUpdate['disabledDm'] });
    await world.update(KARIN, newEmail('karin@mail.example'));
    return sendMails();
  }, ['karin@mail.example', PER, RAVI]],
  ['a parent is archived', 'they get no texts either, though the school had entered their number', async world => {
    const { fileOf, change } = personFiles(world.school);
    const theo = world.school.people.get(THEO)!;
    // Only the digits are kept, so that the numbers can be compared with the recipients in the
    // outbox. The last number belongs to neither parent's account and has to go on getting texts.
    const parentPhone = [...fileOf(theo).parentPhone, '(608) 555-0900'].map(one => one.replace(/\D/g, ''));
    // Writes the known numbers back together with the extra one, so the archived parent's number
    // is now also one that the school entered. It must stop getting texts all the same.
    change(theo, { parentPhone });
    sorlaSettings(world.school).settings.ENABLE_SMS = true;
    const sendMails = reportOn(world, THEO);
    behaviorTypes(world.school).find(SeededType.TARDY)!.sendParentSms = true;
    await world.archive(KARIN);
    const sent = sendMails();
    return parentPhone.map(one => sent.includes(one));
  }, [false, true, true]],
  ['a list gives two colleagues each other’s address', 'mails about behaviors follow the one who gets them', async world => {
    const sendMails = reportOn(world, THEO);
    const { people } = world.school;
    // The copies get the ID numbers 9000 and 9001 and keep the addresses from before the list. The
    // ID number is what still identifies each person when the list gives them the other's address.
    const rows = [people.get('ravi-menon')!, people.get(CLARA)!].map((one, index) => ({ ...one, studentId: `900${index}` }));
    for (const one of rows) people.set(one.hash, one);
    // `1 - index` swaps the addresses: row 0 takes that of row 1, and row 1 that of row 0.
    const personFields = rows.map(({ studentId, firstName, lastName, role }, index) => ({
      ...{ email: rows[1 - index]!.email, studentId: { newString: studentId }, roleType: { newString: role } },
      ...{ firstName: { newString: firstName }, lastName: { newString: lastName } },
    }));
    // The sync answers as a stream, so the loop reads it to its end before a mail is sent, and
    // checks each answer for an error.
    for await (const { error } of world.as(PeopleAdminManager).syncPeopleBulk({ syncRoster: true, personFields })) expect(error).toBeUndefined();
    const sent = sendMails();
    // The second colleague now holds RAVI, but the entry was made for the first one. Mails
    // therefore go to `rows[1]!.email`, the address that the first one has after the swap.
    return [people.get(CLARA)!.email, sent.includes(RAVI), sent.includes(rows[1]!.email)];
  }, [RAVI, false, true]],
  ['somebody leaves who gets mails about behaviors', 'they get no more', async world => {
    const sendMails = reportOn(world, THEO);
    await world.archive('ravi-menon');
    return sendMails().includes(RAVI);
  }, false],
  ['somebody is deleted who gets mails about behaviors', 'they get no more', async world => {
    const sendMails = reportOn(world, THEO);
    await world.remove('ravi-menon');
    return sendMails().includes(RAVI);
  }, false],
  ['the reader of a report is archived', 'they get no more mails', async world => {
    // The report stores addresses rather than hashes, so the address is read while the person is
    // still here. The other reader shows that only one recipient is dropped.
    const { email } = world.school.people.get(CLARA)!;
    const { run } = await scheduleReport(world, OWNER, [email, RAVI], () => world.archive(CLARA));
    return run.recipients;
  }, [RAVI]],
  ['somebody gets a new address who gets mails about behaviors', 'these go there', async world => {
    const sendMails = reportOn(world, THEO);
    await world.update('ravi-menon', newEmail('ravi@mail.example'));
    return sendMails().at(-1);
  }, 'ravi@mail.example'],
  ['somebody who has left gets a new address', 'mails stay with the person who has the old one', async world => {
    await world.archive('ravi-menon');
    await world.update(CLARA, newEmail(RAVI));
    // Entered after CLARA took the address over, so the entry means her. When the person who left
    // changes address afterwards, the mails must not move along with them.
    const sendMails = reportOn(world, THEO);
    changeElsewhere(world, 'ravi-menon', 'ravi@mail.example');
    return sendMails().at(-1);
  }, RAVI],
  ['somebody who has left gets the address of somebody else', "they get none of that person's mails", async world => {
    const { email } = world.school.people.get(CLARA)!;
    const sendMails = reportOn(world, THEO);
    await world.archive('ravi-menon');
    changeElsewhere(world, 'ravi-menon', email);
    // The entry was made for the person who then left. Neither their old address nor the one they
    // share with a colleague since may get the mail.
    return sendMails().some(one => [email, RAVI].includes(one));
  }, false],
  ['somebody who has left gets an address whose former holder takes it back', "that person gets none of their mails", async world => {
    const address = 'nora@mail.example';
    const sendMails = reportOn(world, THEO);
    await world.add('Nora', 'Quist', address);
    // Her hash has to be found now. After she gives the address up below, a search by address
    // would no longer find her.
    const nora = holderOf(world, address);
    await world.archive('ravi-menon');
    await world.update(nora, newEmail('quist@mail.example'));
    changeElsewhere(world, 'ravi-menon', address);
    // The person who left, for whom the entry was made, has held this address in between. Taking
    // it back must not bring her their mails.
    await world.update(nora, newEmail(address));
    return sendMails().includes(address);
  }, false],
  ['somebody new gets the address of a person who has left', "they get none of that person's mails", async world => {
    const sendMails = reportOn(world, THEO);
    // Both kinds of stored address are tested at once: the entry of the behavior type and the
    // recipients of a report. The address already belongs to somebody new when the report runs, so
    // only PER is left.
    const { run } = await scheduleReport(world, OWNER, [RAVI, PER], async () => {
      await world.archive('ravi-menon');
      await world.add('Nora', 'Quist', RAVI);
    });
    return [sendMails().includes(RAVI), run.recipients];
  }, [false, [PER]]],
  ['somebody changes to the address of a person who has left', "they get none of that person's mails", async world => {
    const sendMails = reportOn(world, THEO);
    await world.archive('ravi-menon');
    await world.update(CLARA, newEmail(RAVI));
    return sendMails().includes(RAVI);
  }, false],
  ['somebody returns to the school', 'they get their mails again', async world => {
    const sendMails = reportOn(world, THEO);
    await world.archive('ravi-menon');
    // Name and address are those of the archived person, so this counts as a return and the old
    // entry works again. With another name, as in the row about somebody new, it doesn't.
    await world.add('Ravi', 'Menon', RAVI);
    return sendMails().includes(RAVI);
  }, true],
  ['somebody gets a new address who gets the results of rostering', 'these go there', async world => {
    const [settings] = sis(world.school).methods.values();
    settings!.notificationEmails = [RAVI, PER];
    await world.update('ravi-menon', newEmail('ravi@mail.example'));
    // Read from the store again rather than from `settings`, so the row doesn't depend on whether
    // the update changes that object or replaces it.
    return [...sis(world.school).methods.values()][0]!.notificationEmails;
  }, ['ravi@mail.example', PER]],
  ['somebody on the staff becomes a parent', 'they get only mails about their children', async world => {
    // This makes him a parent of THEO while he is also entered for the behavior type. After the
    // change of role, a mail about THEO reaches him as a parent, and one about MEI would only
    // reach him through the old entry.
    await world.update(THEO, { parentEmail: { value: [RAVI] } as PersonUpdate['parentEmail'] });
    const sendMails = [THEO, MEI].map(student => reportOn(world, student));
    await world.update('ravi-menon', { accountRoleType: { newString: 'PARENT' } as PersonUpdate['accountRoleType'] });
    return sendMails.map(send => send().includes(RAVI));
  }, [true, false]],
  ['somebody on the staff returns as a parent', "they don't get the mails from before", async world => {
    const sendMails = reportOn(world, THEO);
    await world.archive('ravi-menon');
    await world.add('Ravi', 'Menon', RAVI, 'PARENT');
    // Nobody names him as a parent of THEO here, unlike in the row before. Only the entry from his
    // time on the staff could bring him a mail, and it must not.
    return sendMails().includes(RAVI);
  }, false],
  ['an address goes to a second person, who returns to the school', 'they get their mails again', async world => {
    const sendMails = await handOverAddress(world);
    // The entry was made for the second holder, so it is this person's leaving and return that has
    // to bring the mails back.
    await world.archive(holderOf(world, RAVI));
    await world.add('Nora', 'Quist', RAVI);
    return sendMails().includes(RAVI);
  }, true],
  ['an address goes to a second person, who is deleted, and back to the first', "they get none of the second person's mails", async world => {
    const sendMails = await handOverAddress(world);
    await world.remove(holderOf(world, RAVI));
    await world.add('Ravi', 'Menon', RAVI);
    // The entry belonged to the second holder and has to go when they are deleted. The first
    // holder returns to the same address but doesn't inherit it.
    return sendMails().includes(RAVI);
  }, false],
  ["a student who had the parents' address gets their own", 'mails about them still go to the parents', async world => {
    const family = 'family@home.example';
    await world.update(THEO, { ...newEmail(family), parentEmail: { value: [family] } as PersonUpdate['parentEmail'] });
    const sendMails = reportOn(world, THEO);
    // The shared address stands both as the student's own and as a parent's. Changing the first
    // must leave the second alone, so the mails don't follow the student.
    await world.update(THEO, newEmail('theo@mapleridge.example'));
    return sendMails();
  }, ['family@home.example', RAVI]],
  ['a student is archived', 'they leave coming activities', async world => {
    const isRegistered = await register(world, MEI, ROBOTICS);
    await world.archive(MEI);
    // Checks the stored registrations, too, because a service could leave an archived student out
    // of its answer while the place stays taken.
    return [await isRegistered(), flexStore(world.school).registrations.get(COMING)!.has(MEI)];
  }, [false, false]],
  ['a student is archived', 'their attendance is kept', async world => {
    await register(world, MEI, ROBOTICS, RUNNING);
    const inPeriod = flexStore(world.school).registrations.get(RUNNING)!;
    const checkin = { time: SCHOOL_MORNING, isTardy: false, note: '' };
    // Marks the student as present in the period that is going on. Unlike a place in a coming
    // period, this registration records something that happened, so it has to outlast the
    // archiving.
    inPeriod.set(MEI, { ...inPeriod.get(MEI)!, checkin });
    await world.archive(MEI);
    return inPeriod.has(MEI);
  }, true],
  ['a student is archived', 'they were still absent before, but are not today', async ({ as, archive }) => {
    const absentOn = async (date: Date) => {
      const checkInFilters = { startDate: toDate(date) };
      const { info } = await as(StatsReportManager).getReport({ reportType: 'checkin_absentees', checkInFilters });
      return info.flatMap(one => (one.info.case === 'checkin' ? one.info.value.person!.hash : []));
    };
    const [yesterday, today] = [subDays(SCHOOL_MORNING, 1), SCHOOL_MORNING];
    const before = await absentOn(yesterday);
    // Picks somebody who is absent on both days. Otherwise the expected `true` for yesterday and
    // `false` for today could hold without the archiving.
    const absentee = (await absentOn(today)).find(hash => before.includes(hash))!;
    await archive(absentee);
    return [(await absentOn(yesterday)).includes(absentee), (await absentOn(today)).includes(absentee)];
  }, [true, false]],
  ['a student joins', 'they were not absent before', async ({ school, as }) => {
    const [joined, grade] = [clock.now(), '8'];
    // A copy of an existing student under a new hash, stored directly so that `joined` can be the
    // present moment.
    storePerson(school, { ...school.people.get(MEI)!, hash: 'alex-new', email: '', studentId: '', joined, grade });
    const isAbsentOn = async (date: Date) => {
      const checkInFilters = { startDate: toDate(date), issuedTo: ['alex-new'] };
      return (await as(StatsReportManager).getReport({ reportType: 'checkin_absentees', checkInFilters })).info.length > 0;
    };
    // The day before joining has to give no absence, and the day of joining has to give one. The
    // second answer shows that the filter finds this student at all.
    return [await isAbsentOn(subDays(joined, 1)), await isAbsentOn(joined)];
  }, [false, true]],
  ['a student joins', 'they had nothing to register for before', async world => {
    const { school, as } = world;
    const periods = [...flexStore(school).periods.values()];
    const [today, earlier] = [COMING, periods.find(({ date }) => date!.month === 4)!.id];
    const spaces = async () => (await as(FlexTimeManager).getFlexTimePeriod({ id: earlier })).totalSpaces;
    const before = await spaces();
    storePerson(school, { ...school.people.get(MEI)!, hash: 'alex-new', email: '', studentId: '', joined: clock.now() });
    const isMissing = async (id: number) => {
      const flexFilters = { periodId: [id], registrantHash: ['alex-new'] };
      return (await as(StatsReportManager).getReport({ reportType: 'flex_period_unregistered', flexFilters })).info.length > 0;
    };
    // The difference from `before` is 0, since somebody who joins later adds no space to an
    // earlier period. Once they are registered for it below, it becomes 1.
    const missing = [await isMissing(earlier), await isMissing(today), (await spaces()) - before];
    const { activityId } = [...flexStore(school).instances.values()].find(one => one.periodId === earlier)!;
    await register(world, 'alex-new', activityId, earlier);
    return [...missing, (await spaces()) - before];
  }, [false, true, 0, 1]],
  ['a student is archived while a list is open', 'the others on it can be checked in', async world => {
    await register(world, MEI, ROBOTICS, RUNNING);
    await register(world, IVO, ROBOTICS, RUNNING);
    // Read through the student who stays. Both are registered for the same activity and period, so
    // the instance is the same.
    const { instanceId } = flexStore(world.school).registrations.get(RUNNING)!.get(IVO)!;
    const { checkinReasonId } = flexStore(world.school).instances.get(instanceId)!;
    await world.archive(MEI);
    // The request still names the archived student, as an open list would. It has to succeed in
    // part: one hash is done, and the other comes back with the code GONE instead of failing the
    // whole call.
    const { successPeopleHashes: done, error } = await world
      .as(CheckinManager)
      .checkin({ checkinReasonId, peopleHashes: [MEI, IVO] });
    return [done, error.map(({ code, personHash }) => [code, personHash])];
  }, [[IVO], [['GONE', MEI]]]],
  ['a student is archived while a list is open', 'the others get their hall passes', async world => {
    await world.archive(MEI);
    // Other restrictions are ignored, so the one error expected can only come from the archiving.
    const { hallPasses, errors } = await world
      .as(HallPassManager)
      .createHallPass({ hallPassTypeId: 1, personHashIssuedTo: [MEI, IVO], ignoreRestrictions: true });
    return [
      hallPasses.map(({ hallPass }) => hallPass!.recipientPersonView!.personHash),
      errors.map(({ errorCode, name }) => [errorCode, name]),
    ];
  }, [[IVO], [[HallPassErrorType.GONE, 'Mei Tanaka']]]],
  ['a student is archived while a list is open', 'the others get a behavior or consequence', async world => {
    await world.archive(MEI);
    const behaviors = world.as(PbisManager);
    const { consequenceType: types } = await behaviors.getConsequenceTypes({ activeOnly: true });
    const { gonePeopleHashes } = await behaviors
      .createBehavior({ typeId: SeededType.TARDY, recipientIds: [MEI, IVO] });
    const { consequence } = await behaviors
      .createConsequences({ consequences: { type: types[0]!.id, issuedTo: [MEI, IVO] } });
    // The two calls answer differently. The behavior names those who are gone, while the
    // consequences simply contain nothing for them.
    return [gonePeopleHashes, consequence.map(({ issuedToPerson }) => issuedToPerson!.personHash)];
  }, [[MEI], [IVO]]],
  ['a student is archived', 'nobody is told any more that their consequences are overdue', async world => {
    const overdue = async () => {
      const { info } = await world.as(StatsReportManager).getReport({ reportType: 'pbis_cons_overdue', pbisFilters: {} });
      return info.some(one => one.info.case === 'consequencePerson' && one.info.value.info!.personHash === DEMO_STUDENT);
    };
    const before = await overdue();
    await world.archive(DEMO_STUDENT);
    // The first value has to be `true`, or the second would prove nothing. The same pattern of
    // reading before and after recurs in the rows below.
    return [before, await overdue()];
  }, [true, false]],
  ['a student is archived', 'they have no more periods to register for', async world => {
    const unregistered = async () =>
      (await world.as(SorlaManager).getStatsForStudent({ studentHash: MEI })).unregisteredPeriodCount;
    const before = await unregistered();
    await world.archive(MEI);
    return [before > 0, await unregistered()];
  }, [true, 0]],
  ['a student is archived', 'nobody has to answer their request for a hall pass', async world => {
    // The student asks for the pass themselves and names a teacher, who is then notified once.
    // After the archiving, that count has to fall from 1 to 0.
    await world.as(HallPassManager, MEI).createHallPass({ hallPassTypeId: 3, personHashIssuedTo: [MEI], teacherHash: CLARA });
    const requests = () => notificationsOf(world.school, CLARA).filter(({ title }) => title === 'Hall pass request').length;
    const before = requests();
    await world.archive(MEI);
    return [before, requests()];
  }, [1, 0]],
  ['students are archived', 'one is not out any more, and the other does not go out later', async ({ school, as, archive }) => {
    const startDateTime = toDateTime(addMinutes(SCHOOL_MORNING, 30));
    await as(HallPassManager, CLARA).createHallPass({ hallPassTypeId: 1, personHashIssuedTo: [MEI], startDateTime });
    const states = () => hallPasses(school).passes
      .filter(({ recipientPersonView }) => [JONAS, MEI].includes(recipientPersonView!.personHash))
      .map(pass => passStatusOf(pass, clock.now()).state);
    const before = states();
    await archive(JONAS, MEI);
    // Moves 60 minutes on, past the start of the pass planned for 30 minutes after SCHOOL_MORNING.
    // The overdue pass is now ended, and the planned one is gone, so only one state is left of
    // two.
    clock.advance(3_600_000);
    return [before, states()];
  }, [['Overdue', 'Scheduled'], ['Ended']]],
  ['a student is archived before anybody has opened a schedule', 'they have no classes any more, but had some', async world => {
    const classesOn = async (personHash: string, date: Date) => {
      const day = toDate(date);
      const request = { recipientPersonHash: personHash, startDate: day, endDate: day };
      const { studentSchedule } = await world.as(StudentScheduleManager).getStudentScheduleForRecipient(request);
      return studentSchedule.length > 0;
    };
    // No schedule may be read before this line, because the row is about classes of past days that
    // are first asked for after the student has left.
    await world.archive(MEI);
    return [
      await classesOn(MEI, subDays(SCHOOL_MORNING, 1)),
      await classesOn(MEI, SCHOOL_MORNING),
      await classesOn(IVO, SCHOOL_MORNING),
    ];
  }, [true, false, true]],
  ['a student is archived', 'lists show and count only the others, until they return', async world => {
    const lists = world.as(MembershipListManager);
    const save = async (...members: string[]) =>
      (await lists.updateMembershipList({ membershipList: { listId, listType: 'SCHOOL_TEAM', listName: 'Owls', members } })).membershipList!;
    // `save` reads this variable when it is called, so declaring it after the function is fine.
    // The first call sends 0 and gets the id of the new list, and the later call changes that same
    // list.
    let listId = 0;
    ({ listId } = await save(MEI, IVO));
    const counts = async () => {
      const { teams } = await world.as(PointsManager).getTeams({});
      const { membershipList } = await lists.getMembershipList({ listId });
      const { persons } = await lists.getMembershipListMembers({ listId });
      // Three different calls have to agree on the number: the members listed, the count of the
      // list, and the count of the team made from it.
      return [persons.length, membershipList!.memberCount, teams.find(one => one.teamId === listId)!.memberCount];
    };
    await world.archive(MEI);
    const without = await counts();
    // Saves the list as somebody sees it while MEI is hidden, so her name is missing from it. She
    // must not be lost by this: when she returns, the list has 3 members, MEI, IVO and THEO.
    await save(IVO, THEO);
    storePerson(world.school, { ...world.school.people.get(MEI)!, isArchived: false });
    return [without, await counts()];
  }, [[1, 1, 1], [3, 3, 3]]],
  ['a student is archived', 'past activities count and list them', async world => {
    const { registrations } = flexStore(world.school);
    const { instanceId, personHash } = [...registrations.get(ENDED)!.values()][0]!;
    await world.archive(personHash);
    const { activityInstances } = await world.as(FlexTimeManager).getFlexTimePeriod({ id: ENDED });
    const { persons } = await world.as(RegistrationManager).getRegisteredPeople({ id: instanceId });
    const { registered } = activityInstances.find(({ id }) => id === instanceId)!;
    // A difference of 0 means that the count and the list agree. The second value shows that the
    // archived student is really among those listed.
    return [persons.length - registered, persons.some(({ person }) => person!.archived)];
  }, [0, true]],
  ['a student becomes a teacher', 'they leave coming activities', async world => {
    const isRegistered = await register(world, MEI, ROBOTICS);
    await world.update(MEI, { accountRoleType: { newString: 'TEACHER' } as PersonUpdate['accountRoleType'] });
    return isRegistered();
  }, false],
  ['a student moves within the district', 'they leave activities of the old school', async world => {
    const isRegistered = await register(world, PAVEL, BASKETBALL_OF_HIGH);
    // A move is one update that removes the old school and adds the new one.
    await world.update(PAVEL, { removeParentGroups: ['ridgeline-high'], newParentGroups: ['ridgeline-middle'] });
    return isRegistered();
  }, false, DISTRICT_OWNER],
  ['a student moves within the district', 'only a pass from staff who still see them starts', async world => {
    // Joining the groups matches only a teacher whose single group is the old school. Somebody who
    // also belongs to another school could still see the student after the move.
    const { hash: teacher } = [...world.school.people.values()].find(
      ({ role, parentGroup = [] }) => role === 'TEACHER' && parentGroup.join() === 'ridgeline-high')!;
    const plan = async (by: string, minutes: number) => {
      const startDateTime = toDateTime(addMinutes(SCHOOL_MORNING, minutes));
      const pass = { hallPassTypeId: 1, personHashIssuedTo: [PAVEL], startDateTime };
      return (await world.as(HallPassManager, by).createHallPass(pass)).hallPassIds[0]!;
    };
    // The passes differ in who planned them and start at different times. After the move, the
    // teacher no longer sees the student and that pass is dropped, while the district owner's
    // stays.
    const planned = [await plan(teacher, 30), await plan(DISTRICT_OWNER, 60)];
    await world.update(PAVEL, { removeParentGroups: ['ridgeline-high'], newParentGroups: ['ridgeline-middle'] });
    return planned.map(id => hallPasses(world.school).passes.some(pass => pass.id === id));
  }, [false, true], DISTRICT_OWNER],
  ['a student moves within the district', 'they stay in activities of all schools', async world => {
    const isRegistered = await register(world, PAVEL, ADVISORY);
    await world.update(PAVEL, { removeParentGroups: ['ridgeline-high'], newParentGroups: ['ridgeline-middle'] });
    return isRegistered();
  }, true, DISTRICT_OWNER],
  ['the only teacher of an activity moves within the district', 'students whom they no longer see leave it', async world => {
    const isRegistered = await register(world, PAVEL, BASKETBALL_OF_HIGH);
    const { createdByPerson } = flexStore(world.school).activities.get(BASKETBALL_OF_HIGH)!;
    // Here the teacher moves, not the student. The student leaves the activity because nobody who
    // runs it sees them any longer.
    await world.update(createdByPerson!.hash, { removeParentGroups: ['ridgeline-high'], newParentGroups: ['ridgeline-middle'] });
    return isRegistered();
  }, false, DISTRICT_OWNER],
  ['a teacher becomes a parent', 'they lose the rights of managers', async world => {
    // Looks the person up again at each call, so the result reflects the role after the update.
    const holds = () =>
      hasPermission(world.school, world.school.people.get(CLARA)!, Permission.HALL_PASS_VIEW_REPORTS);
    const lists = membershipLists(world.school);
    // Borrows the remaining fields from an existing list and changes only what matters here: its
    // own id, the type that gives the rights, and one member.
    const managers = { ...[...lists.values()][0]!, id: 9000, listType: 'HALL_PASS_MANAGER' as const };
    lists.set(9000, { ...managers, members: [CLARA] });
    const before = holds();
    await world.update(CLARA, { accountRoleType: { newString: 'PARENT' } as PersonUpdate['accountRoleType'] });
    return [before, holds()];
  }, [true, false]],
  ["a group's owner is archived", 'the office hears of its requests to join', async ({ school, archive }) => {
    const before = requestsFor(school, OWNER);
    await archive(CLARA);
    // Nobody in the office hears of the requests while the group has an owner. Afterwards all
    // three arrive, in the order in which `requestsFor` sorts them.
    return [before, requestsFor(school, OWNER)];
  }, [[], ['Ivo Petrov', 'Mateo Vargas', 'Sam Bellweather']]],
  ["a group's owner becomes inactive, and active again", 'whoever can answer hears of its requests', async world => {
    const heard = async (newBool: boolean) => {
      await world.update(CLARA, { active: { newBool } as PersonUpdate['active'] });
      return [OWNER, CLARA].map(one => requestsFor(world.school, one).length);
    };
    // The order counts, since each call changes the owner's state before it reads. The three
    // requests go to the office while she is inactive and come back to her afterwards, and at no
    // time do both hear of them.
    return [await heard(false), await heard(true)];
  }, [[3, 0], [0, 3]]],
  ['somebody who asks to join a group is renamed and archived', 'its owner no longer hears of it', async world => {
    await world.as(SorlaGroup, MEI).join({ sorlaGroupHash: 'staff-room' });
    // The notification has to show the new last name, so the name can't be fixed at the time of
    // the request.
    await world.update(MEI, { lastName: { newString: 'Sato' } as PersonUpdate['lastName'] });
    const before = requestsFor(world.school, OWNER);
    await world.archive(MEI);
    return [before, requestsFor(world.school, OWNER)];
  }, [['Mei Sato'], []]],
  ['a teacher is deleted before FlexTime was opened', 'it still opens', async world => {
    const [lesson] = classes(world.school);
    // No FlexTime service may be called before this. The activities are first read when the
    // teacher of a lesson is already missing.
    await world.remove(lesson!.teacherHash);
    const { flexTimeActivities: all } = await world.as(FlexTimeManager).listFlexTimeActivities({});
    return all.length > 0;
  }, true],
  ['a student is deleted before the dashboard was opened', 'it opens without their hall passes', async world => {
    const [lesson] = classes(world.school);
    // The same situation for the dashboard: a student of the first class is gone before it is read
    // for the first time. A count above 0 shows that the passes of others survive.
    await world.remove(lesson!.studentHashes[0]!);
    return (await world.as(SorlaManager).getSorlaStatsForPerson({})).hallPassCount > 0;
  }, true],
  ['the creator of a report moves within the district', 'it stays with the old school', async world => {
    const { run, isShownTo } = await scheduleReport(world, HIGH_MANAGERS[1], ['office@ridgeline.example'], () =>
      world.update(HIGH_MANAGERS[1], { removeParentGroups: ['ridgeline-high'], newParentGroups: ['ridgeline-middle'] }));
    const [header, ...rows] = run.file!().table;
    // Finds the column by its heading, so the row doesn't depend on the order of the columns.
    const ids = rows.map(row => row[header!.indexOf('ID')]);
    const students = [...world.school.people.values()].filter(({ studentId }) => studentId && ids.includes(studentId));
    const schools = new Set(students.flatMap(one => one.parentGroup));
    // The file has to cover only the old school, though its creator had moved before the run. The
    // colleague who stayed sees it, and the creator doesn't.
    return [[...schools], ...await Promise.all(HIGH_MANAGERS.map(isShownTo))];
  }, [['ridgeline-high'], true, false], DISTRICT_OWNER],
  ['the reader of a report moves within the district', 'they lose its earlier files, too', async world => {
    const [reader, colleague] = ['farid-nielsen', HIGH_MANAGERS[0]].map(hash => world.school.people.get(hash)!);
    // Nothing changes before the run, so both readers receive it. The move comes later and has to
    // act on a report that already exists.
    const { run, isShownTo } = await scheduleReport(world, HIGH_MANAGERS[1], [reader!.email, colleague!.email], () => Promise.resolve());
    const before = await isShownTo(reader!.hash);
    await world.update(reader!.hash, { removeParentGroups: ['ridgeline-high'], newParentGroups: ['ridgeline-middle'] });
    // `run` is the stored report itself, so its recipients are counted after the move: 1 of the 2
    // is left.
    return [before, await isShownTo(reader!.hash), run.recipients.length];
  }, [true, false, 1], DISTRICT_OWNER],
  ['the creator of a report is deleted', 'its readers still get it', async world => {
    const { run } = await scheduleReport(world, 'ravi-menon', [PER], () => world.remove('ravi-menon'));
    // More than one line means that the file has rows below its heading, though its creator no
    // longer exists when it is made.
    return [run.recipients, run.file!().table.length > 1];
  }, [[PER], true]],
  ['the reader of a report gets a new address', 'they go on reading it', async world => {
    // Hides the helper of the same name within this row, which is why the update below writes the
    // field out in full.
    const newEmail = 'clara@mapleridge.example';
    const { run, isShownTo } = await scheduleReport(world, OWNER, [world.school.people.get(CLARA)!.email], () =>
      world.update(CLARA, { email: { newString: newEmail } as PersonUpdate['email'] }));
    return [run.recipients, await isShownTo(CLARA)];
  }, [['clara@mapleridge.example'], true]],
])('when %s, %s', async (_happened, _shown, run, expected, owner) => {
  // Each row gets a world of its own. Where it names no owner, `owner` is undefined and `open`
  // falls back to OWNER.
  expect(await run(open(owner))).toEqual(expected);
});
