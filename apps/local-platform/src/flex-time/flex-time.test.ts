/*
 * Calls the FlexTime services through Connect clients and compares the replies, the rejections and
 * the store behind them with what is expected. Each test starts from setUp, which empties the
 * coming period and returns helpers that call as a chosen person. The store, period and settings
 * that tests change are the live objects the services read, so a changed field counts from the
 * next call on. Broken rules show up in two ways: as a rejected call with a Connect code, or as
 * codes and texts inside a normal reply. The last block repeats the main rules for a district,
 * where people belong to different schools.
 */
import { Code, createClient } from '@connectrpc/connect';
import { addDays } from 'date-fns/addDays';
import { subMinutes } from 'date-fns/subMinutes';
import { describe, expect, it } from 'vitest';
import { toDateTime } from '#domain/date/proto-date-converters.ts';
import { periodStart } from '#domain/flex-time/flex-period.ts';
import { Permission } from '#domain/role/permission.ts';
import { CheckinManager } from '#generated/services/checkin_manager';
import { FlexTimeActivity } from '#generated/services/flex_time_activity';
import { FlexTimeManager } from '#generated/services/flex_time_manager';
import { RegistrationManager } from '#generated/services/registration_manager';
import { behaviorRecords } from '../behaviors/behavior-records.ts';
import { checkinManager } from '../checkin/checkin-manager.ts';
import { SCHOOL_MORNING, clock } from '../clock.ts';
import { membershipLists } from '../membership-list/membership-lists.ts';
import { notificationsOf } from '../notifications/notify.ts';
import { storePerson } from '../people/people-events.ts';
import { allEntries } from '../points/ledger.ts';
import { sorlaSettings } from '../sorla/sorla-settings.ts';
import { testPlatform } from '../test-platform.ts';
import { FLEX_TEACHERS_ID } from '../user-lists/list-ids.ts';
import { activityCalls } from './activity-calls.ts';
import { assignmentCalls, validationCalls } from './assignment-calls.ts';
import { flexStore } from './flex-store.ts';
import { instanceCalls } from './instance-calls.ts';
import { periodCalls } from './period-calls.ts';
import { archiveCalls, registrationCalls } from './registration-calls.ts';
import './flex-checkins.ts';

/**
 * These are person hashes. They serve both as the caller of a request and as keys of the store.
 */
const [ADMIN, CLARA, DELE, OSKAR] = [
  'helen-marchetti',
  'clara-whitlock',
  'dele-adeyemi',
  'oskar-brandt',
];
const [MEI, IVO, KOFI] = ['mei-tanaka', 'ivo-petrov', 'kofi-mensah'];
/**
 * At the time setUp gives the platform, the first period is over, the second has begun and the
 * third is still ahead. Tests that need seeded registrations use the first two, because setUp
 * clears the third.
 */
const [ENDED, RUNNING, COMING] = [501, 502, 503];
/** Clara is the teacher of the first activity and an additional teacher of Dele's. */
const [QUIET_STUDY, ROBOTICS, CHESS, ADVISORY] = [101, 103, 104, 105];
/**
 * Used with toMatchObject, so only the code has to match and the message may change.
 */
const DENIED = { code: Code.PermissionDenied };

/**
 * `caller` goes to the platform, and `additionalTeacher` becomes the sole member of the teacher
 * list that Robotics uses. The district tests pass other people for both.
 */
function setUp(caller = CLARA, additionalTeacher = CLARA) {
  const services = [
    ...[activityCalls, instanceCalls, periodCalls, archiveCalls],
    ...[assignmentCalls, validationCalls, registrationCalls, checkinManager],
  ];
  const { school, transportFor } = testPlatform(services, { caller, now: SCHOOL_MORNING });
  const store = flexStore(school);
  const lists = membershipLists(school);
  // Replaces the list by a copy with new members, so its other fields stay as they were seeded.
  lists.set(FLEX_TEACHERS_ID, { ...lists.get(FLEX_TEACHERS_ID)!, members: [additionalTeacher] });
  // Merges the methods of four clients into one object, all sending as the same person. If two
  // services had a method of the same name, the later one would win.
  const as = (hash: string) => ({
    ...createClient(FlexTimeManager, transportFor(hash)),
    ...createClient(RegistrationManager, transportFor(hash)),
    ...createClient(FlexTimeActivity, transportFor(hash)),
    ...createClient(CheckinManager, transportFor(hash)),
  });
  // Finds the place of an activity in a period, by default the coming one. The `!` hides the
  // undefined of a missing instance, so reading its ID fails once a test has deleted it.
  const instanceOf = (activityId: number, periodId = COMING) =>
    [...store.instances.values()].find(
      one => one.activityId === activityId && one.periodId === periodId,
    )!;
  // `options` is spread last, so it can add bypassRestrictions and could also replace the people
  // or the place.
  const assign = (by: string, people: string[], activityId = QUIET_STUDY, options: object = {}) =>
    as(by).assign({
      personHash: people,
      id: { case: 'activityInstanceId', value: instanceOf(activityId).id },
      ...options,
    });
  // Students register themselves unless a third argument names someone else: register(MEI,
  // QUIET_STUDY, IVO) is Mei acting for Ivo.
  const register = (by: string, activityId = QUIET_STUDY, personHash = by) =>
    as(by).register({
      personHash,
      id: { case: 'activityInstanceId', value: instanceOf(activityId).id },
    });
  // This is the stored object and not a copy, so setting a deadline or a flag on it takes effect
  // without a save.
  const period = store.periods.get(COMING)!;
  // Seeded registrations would take seats and count as registered elsewhere. Clearing the map,
  // rather than removing it, keeps later lookups by period working and lets tests compare its
  // exact size.
  store.registrations.get(COMING)!.clear();
  return { school, store, as, instanceOf, assign, register, period };
}

type World = ReturnType<typeof setUp>;

it('tells a student who was assigned twice only of the last activity', async () => {
  const { school, assign } = setUp();
  // Keeps only the assignment notices and cuts each body at its first colon, which leaves the name
  // of the activity.
  const told = () =>
    notificationsOf(school, MEI).flatMap(({ title, body }) =>
      title === 'You were assigned to an activity' ? body.split(':')[0] : [],
    );
  await assign(ADMIN, [MEI], QUIET_STUDY);
  expect(told()).toEqual(['Quiet study']);
  // Mei already has an assignment in this period, so the bypass is needed to move her. The notice
  // about Chess then stands in place of the one about Quiet study, not beside it.
  await assign(ADMIN, [MEI], CHESS, { bypassRestrictions: true });
  expect(told()).toEqual(['Chess']);
});

it('says in notifications only what is still true of an activity', async () => {
  const { school, store, as, assign, period, instanceOf } = setUp();
  const newsFor = (hash: string) =>
    notificationsOf(school, hash).map(({ title, body }) => `${title}: ${body}`);
  // With a single seat, the two students assigned below already overfill the activity.
  const activity = { ...store.activities.get(QUIET_STUDY)!, registrationLimit: 1 };
  // Each save sends the same copy with another name, so the limit of one seat stays in force.
  const save = (name: string) =>
    as(ADMIN).upsertFlexTimeActivity({ flexTimeActivity: { ...activity, name } });
  await save('Quiet study');
  await assign(ADMIN, [MEI, KOFI], QUIET_STUDY, { bypassRestrictions: true });
  // A third student makes the activity fuller still, but the teacher keeps one notice about it,
  // not two.
  await assign(ADMIN, [IVO], QUIET_STUDY, { bypassRestrictions: true });
  const overfull = 'An activity has more students than seats';
  expect(newsFor(CLARA).filter(text => text.startsWith(overfull))).toHaveLength(1);

  await save('Reading room');
  await as(ADMIN).upsertFlexTimePeriod({ flexTimePeriod: { ...period, title: 'Late flex' } });
  // The newest notice comes first. Mei was assigned under the old names, yet her notice now shows
  // the new name of the activity and the new title of the period.
  expect(newsFor(MEI)[0]).toContain('assigned to an activity: Reading room: Late flex, ');
  // Three students less two leaves one on one seat, so the notice about too many students no
  // longer holds and has to disappear.
  await as(ADMIN).deleteRegistration({ id: instanceOf(QUIET_STUDY).id, personHash: [KOFI, IVO] });
  expect(newsFor(CLARA).join()).not.toContain(overfull);
});

// Each row names the caller and makes one call. The rows about a locked period first switch off a
// flag with the comma operator and then return the promise of the call.
it.each<[string, (world: World) => Promise<unknown>]>([
  ['a student who registers a classmate', ({ register }) => register(MEI, QUIET_STUDY, IVO)],
  ['a student who assigns', ({ assign }) => assign(MEI, [MEI])],
  ['a student who asks about others', ({ as }) => as(MEI).getMyRegistrations({ personHash: IVO })],
  [
    'a student who reads a list',
    ({ as, instanceOf }) => as(MEI).getRegisteredPeople({ id: instanceOf(CHESS).id }),
  ],
  [
    'a teacher who plans a period',
    ({ as, period }) => as(CLARA).upsertFlexTimePeriod({ flexTimePeriod: period }),
  ],
  ['a teacher who deletes a period', ({ as }) => as(CLARA).deleteFlexTimePeriod({ id: COMING })],
  [
    "a teacher who changes another's activity",
    ({ as, store }) =>
      as(CLARA).upsertFlexTimeActivity({ flexTimeActivity: store.activities.get(ROBOTICS)! }),
  ],
  [
    "a teacher who offers another's activity",
    ({ as }) =>
      as(CLARA).upsertFlexTimeActivityInstance({
        flexTimeActivityInstances: [{ activityId: ROBOTICS, periodId: COMING }],
      }),
  ],
  [
    "a teacher who cancels another's activity",
    ({ as, instanceOf }) => as(CLARA).deleteFlexTimeActivityInstance({ id: instanceOf(CHESS).id }),
  ],
  ["a teacher who assigns to another's activity", ({ assign }) => assign(CLARA, [MEI], CHESS)],
  [
    'a teacher who archives registrations',
    ({ as }) => as(CLARA).archiveFlexTimeRegistration({ ids: [1] }),
  ],
  [
    'a teacher in a locked period',
    ({ assign, period }) => ((period.enableStudentManagement = false), assign(CLARA, [MEI])),
  ],
  [
    'a teacher who adds to a locked period',
    ({ as, period }) => (
      (period.enableActivityManagement = false),
      as(CLARA).deleteFlexTimeActivityInstance({ id: 2001 + 60 })
    ),
  ],
])('refuses %s', async (_who, attack) => {
  // The call itself must be rejected. A normal reply that lists errors, as assign gives for a full
  // activity, would fail here.
  await expect(attack(setUp())).rejects.toMatchObject(DENIED);
});

it('archives no registration if one belongs to a student of another school in the district', async () => {
  const { school, store, as, assign } = setUp();
  const { registration: registrations } = await assign(ADMIN, [MEI, IVO]);
  // Stores a copy of the person in one parent group. Permission overrides are reset to none unless
  // the call passes some.
  const join = (hash: string, group: string, permissionOverrides = {}) =>
    school.people.set(hash, {
      ...school.people.get(hash)!,
      permissionOverrides,
      parentGroup: [group],
    });
  // Clara gets the permission to manage FlexTime, so the refusal below comes from Ivo's school and
  // not from her role.
  join(CLARA, 'high', { [Permission.FLEX_TIME_MANAGE]: true });
  join(MEI, 'high');
  join(IVO, 'middle');
  const archive = as(CLARA).archiveFlexTimeRegistration({ ids: registrations.map(({ id }) => id) });
  await expect(archive).rejects.toMatchObject({ code: Code.NotFound });
  // Mei's registration is still there although Clara could have archived it alone, so one foreign
  // ID stops the whole request before anything is removed.
  expect(store.registrations.get(COMING)!.size).toBe(2);
});

it('lets teachers change registrations until the deadline, also as additional teachers', async () => {
  const { as, assign, instanceOf, period } = setUp();
  // Robotics belongs to Dele. Clara may assign to it only because setUp put her on its teacher
  // list.
  expect((await assign(CLARA, [MEI], ROBOTICS)).registration).toHaveLength(1);
  // A deadline set to the current time already counts as passed.
  period.teacherRegistrationDeadline = { $typeName: 'common.DateTime', ...toDateTime(clock.now()) };
  // The bypass lifts restrictions on students, but not the deadline for a teacher. The admin below
  // gets through without it.
  const bypass = { bypassRestrictions: true };
  await expect(assign(CLARA, [IVO], ROBOTICS, bypass)).rejects.toThrow('deadline has passed');
  const removal = { id: instanceOf(ROBOTICS).id, personHash: [MEI] };
  await expect(as(CLARA).deleteRegistration(removal)).rejects.toThrow('deadline has passed');
  expect((await assign(ADMIN, [IVO], ROBOTICS)).registration).toHaveLength(1);
});

it('registers nobody while FlexTime is off', async () => {
  const { school, store, assign, register } = setUp();
  // The switch stands above every role: the admin is refused just like the student, and nothing is
  // stored.
  sorlaSettings(school).featureToggle.flexTimeEnabled = false;
  await expect(register(MEI)).rejects.toMatchObject(DENIED);
  await expect(assign(ADMIN, [MEI])).rejects.toMatchObject(DENIED);
  expect(store.registrations.get(COMING)!.size).toBe(0);
});

type Setup = (world: World) => unknown;
/**
 * Returns a setup step instead of running it, so that a table row can hold it until its world
 * exists.
 */
const inList =
  (listType: 'FLEX_NO_REGISTRATION' | 'NO_PARTY', ...members: string[]): Setup =>
  ({ school }) => {
    const lists = membershipLists(school);
    // Any existing list will do as a template. It supplies the fields these tests don't care
    // about, and the ones that matter are overwritten.
    const [list] = [...lists.values()];
    lists.set(1, {
      ...list!,
      id: 1,
      name: 'Pair',
      listType,
      members,
      flags: ['FLEX_TIME_ENABLED'],
    });
  };

// The last two columns hold the codes that remain when a teacher and an admin bypass restrictions.
// Only an assignment elsewhere still stops the teacher, and nothing here stops the admin. In the
// NO_PARTY row Mei is placed first, so that Ivo meets someone of his group.
it.each<[string, activity: number, Setup, teacher: string[], admin: string[]]>([
  ['GRADE', ADVISORY, () => undefined, [], []],
  ['NO_REGISTRATION', QUIET_STUDY, inList('FLEX_NO_REGISTRATION', IVO), [], []],
  [
    'NO_PARTY',
    QUIET_STUDY,
    world => (inList('NO_PARTY', IVO, MEI)(world), world.assign(ADMIN, [MEI])),
    [],
    [],
  ],
  [
    'NO_SEATS',
    CHESS,
    ({ store }) => void (store.activities.get(CHESS)!.registrationLimit = -1),
    [],
    [],
  ],
  ['REGISTERED_ELSEWHERE', QUIET_STUDY, ({ register }) => register(IVO, CHESS), [], []],
  [
    'ASSIGNED_ELSEWHERE',
    QUIET_STUDY,
    ({ assign }) => assign(ADMIN, [IVO], CHESS),
    ['ASSIGNED_ELSEWHERE'],
    [],
  ],
])('refuses with %s until staff accept it', async (code, activity, prepare, teacher, admin) => {
  const world = setUp();
  // Some steps return a promise and others don't. Awaiting both makes sure that a registration
  // made by the step is stored before Ivo is judged.
  await prepare(world);
  // Makes Clara the teacher, so that she may register students for each of these.
  world.store.activities.get(activity)!.createdByPerson!.hash = CLARA;
  // Broken restrictions come back in the reply, so the codes are read from there and no rejection
  // is expected.
  const codes = async (by: string, bypassRestrictions: boolean) =>
    (await world.assign(by, [IVO], activity, { bypassRestrictions })).error.map(one => one.code);
  // The order matters, because the refused attempt must come before the accepted ones. Where
  // Clara's bypass succeeds, Ivo already has his place when the admin assigns him again, which
  // must give no error either.
  expect(await codes(CLARA, false)).toEqual([code]);
  expect(await codes(CLARA, true)).toEqual(teacher);
  expect(await codes(ADMIN, true)).toEqual(admin);
});

it('judges the people of one request together, and those first who are free', async () => {
  const world = setUp();
  const { as, store, instanceOf, register } = world;
  // Ivo and Kofi may not be in the same activity, and Chess gets one seat. Mei is already
  // registered for Quiet study, so she isn't free.
  void inList('NO_PARTY', IVO, KOFI)(world);
  store.activities.get(CHESS)!.registrationLimit = 1;
  await register(MEI);
  const personHashes = [MEI, IVO, KOFI];
  // The field activityId takes the ID of an instance here, not that of the activity.
  const reply = await as(ADMIN).validateAssignment({
    personHashes,
    activityId: instanceOf(CHESS).id,
  });
  expect(reply.success).toEqual([IVO]);
  expect(reply.existingRegistration).toMatchObject([
    { studentHash: MEI, activityName: 'Quiet study' },
  ]);
  // Mei is first in the request, but Ivo is free and gets the only seat. Mei then finds no seat,
  // and Kofi fails twice: for the seat and for being in a group with Ivo. The errors still follow
  // the order of the request.
  expect(reply.restrictionError.map(({ personHash, code }) => [personHash, code])).toEqual([
    [MEI, 'NO_SEATS'],
    [KOFI, 'NO_PARTY'],
    [KOFI, 'NO_SEATS'],
  ]);
  // The conflict names Ivo although he has no registration in this period. He counts because the
  // same request just accepted him.
  expect(reply.restrictionError[1]!.noPartyInfo).toMatchObject([
    { noPartyName: 'Pair', conflictPersonName: ['Ivo Petrov'] },
  ]);
});

it('lets students choose until their deadline, but not leave an assignment', async () => {
  const { assign, register, period, as, instanceOf } = setUp();
  expect((await register(IVO)).registration?.cannotUnregister).toBe(false);
  // A student's own choice can be swapped freely: the second registration replaces the first,
  // since a person has at most one in a period.
  expect((await register(IVO, CHESS)).error).toBe('');
  // Start and end are the same day, so the range includes both of its ends.
  const { registration } = await as(IVO).getMyRegistrations({
    startDate: period.date!,
    endDate: period.date!,
  });
  const names = registration.map(one => one.registration.value?.activity?.name);
  expect(names).toContain('Chess');
  expect((await register(IVO, ADVISORY)).error).toContain('certain grades');

  // The assignment takes the place of Ivo's own choice. From then on his attempt to switch returns
  // an error text, while his attempt to leave is rejected outright.
  await assign(ADMIN, [IVO], QUIET_STUDY, { bypassRestrictions: true });
  expect((await register(IVO, CHESS)).error).toContain('assigned');
  const leave = as(IVO).deleteRegistration({ id: instanceOf(QUIET_STUDY).id, personHash: [IVO] });
  await expect(leave).rejects.toMatchObject(DENIED);

  // Mei has no assignment and no registration here, so only the deadline can be what stops her.
  period.studentRegistrationDeadline = { $typeName: 'common.DateTime', ...toDateTime(clock.now()) };
  expect((await register(MEI)).error).toContain('no longer');
});

it('sends students to the activity of their homeroom teacher', async () => {
  const { as, store, school, instanceOf } = setUp();
  // A homeroom teacher leads the chess club.
  store.instances.delete(instanceOf(CHESS).id);
  const students = [...school.people.values()].filter(({ role }) => role === 'STUDENT');
  const id = { case: 'periodId', value: COMING } as const;
  const personHash = students.map(({ hash }) => hash);
  const { registeredCount, error } = await as(ADMIN).registerToHomeroom({ personHash, id });
  // The coming period started out empty, so the reported count must equal what is stored now.
  expect(registeredCount).toBe(store.registrations.get(COMING)!.size);
  // Every student is either registered or has an error. The set counts a student with several
  // errors once, otherwise the sum could exceed the number of students.
  expect(registeredCount + new Set(error.map(one => one.personHash)).size).toBe(students.length);
  expect(new Set(error.map(({ code }) => code))).toContain('NO_HOMEROOM');
});

it('lets teachers send students of colleagues to their homerooms while the period is open', async () => {
  const { as, period } = setUp();
  const id = { case: 'periodId', value: COMING } as const;
  // Here a closed period is reported as a code in the reply, whereas assign rejects a teacher's
  // whole call in that case.
  const codes = async (by: string) => {
    const { error } = await as(by).registerToHomeroom({ personHash: [MEI], id });
    return error.map(({ code }) => code);
  };
  period.enableStudentManagement = false;
  expect(await codes(OSKAR)).toEqual(['REGISTRATION_CLOSED']);
  period.enableStudentManagement = true;
  expect(await codes(OSKAR)).toEqual([]);
});

it('checks in only who is registered, once, in time, and tardy with its behavior', async () => {
  const { school, store, as, instanceOf } = setUp();
  const { settings } = sorlaSettings(school);
  const instance = instanceOf(ROBOTICS, RUNNING);
  const inPeriod = store.registrations.get(RUNNING)!;
  // The seed may have registered them in this period already, which would spoil the first
  // expectation.
  for (const hash of [MEI, IVO]) inPeriod.delete(hash);
  const request = { checkinReasonId: instance.checkinReasonId, peopleHashes: [MEI] };
  // Options are spread over the base request, so a case states only what differs, such as other
  // people or the tardy mark.
  const codes = async (options = {}) =>
    (await as(CLARA).checkin({ ...request, ...options })).error.map(({ code }) => code);
  expect(await codes()).toEqual(['NOT_REGISTERED']);

  const place = { case: 'activityInstanceId', value: instance.id } as const;
  await as(ADMIN).assign({ personHash: [MEI], id: place });
  // Counted beforehand, because the seed may hold behaviors of its own. The tardy check-in must
  // add exactly one.
  const behaviors = behaviorRecords(school).behaviors.byId.size;
  expect(await codes({ meta: { isTardy: true } })).toEqual([]);
  expect(behaviorRecords(school).behaviors.byId.size).toBe(behaviors + 1);
  expect(await codes()).toEqual(['ALREADY_CHECKED_IN']);
  const { persons } = await as(CLARA).getRegisteredPeople({ id: instance.id });
  expect(persons.find(one => one.person?.personHash === MEI)?.checkedInStatus).toBe('Tardy');

  // The correction replaces the check-in without giving points again.
  expect(await codes({ bypassMultiCheck: true })).toEqual([]);
  // The ledger entry for a check-in carries the name of the activity as its reason, which is how
  // it is found here.
  const points = allEntries(school).filter(
    one => one.personHash === MEI && one.reason === 'Robotics',
  );
  expect(points).toHaveLength(1);

  await as(ADMIN).assign({ personHash: [IVO], id: place });
  // Both rules are switched on only now, after Mei's tardy check-in, which the second one would
  // have refused.
  Object.assign(settings, { FTM_RESTRICT_CHECK_IN_TIMES: true, FTM_ENABLE_TARDY_CHECK_IN: false });
  const late = { peopleHashes: [IVO], meta: { isTardy: true } };
  // After 40 minutes Ivo is outside the allowed time. Both codes come back together, so the checks
  // don't stop at the first failure.
  clock.advance(40 * 60_000);
  expect(await codes(late)).toEqual(['CHECKIN_TIME', 'NO_TARDY']);
});

type Leave = (world: World, instanceId: number) => Promise<unknown>;
/**
 * Points to another activity in the same period. Taking it makes a student give up the present
 * one, as a person has one registration in a period.
 */
const other = ({ instanceOf }: World) =>
  ({ case: 'activityInstanceId', value: instanceOf(QUIET_STUDY, RUNNING).id }) as const;

// Otherwise a student could check in, leave and come back again and again.
it.each<[string, number, Leave]>([
  ['is removed', 0, ({ as }, id) => as(ADMIN).deleteRegistration({ id, personHash: [MEI] })],
  ['changes', 0, world => world.as(MEI).register({ personHash: MEI, id: other(world) })],
  [
    'is moved',
    0,
    world =>
      world.as(ADMIN).assign({ personHash: [MEI], id: other(world), bypassRestrictions: true }),
  ],
  ['sees it cancelled', 1, ({ as }, id) => as(ADMIN).deleteFlexTimeActivityInstance({ id })],
])('a student who %s after the check-in keeps the points of %i', async (_how, kept, leave) => {
  const world = setUp();
  const { school, store, as, instanceOf } = world;
  const { id, checkinReasonId } = instanceOf(ROBOTICS, RUNNING);
  // Removes a seeded registration, so that the one being left is the one made on the next line.
  store.registrations.get(RUNNING)!.delete(MEI);
  await as(MEI).register({ personHash: MEI, id: { case: 'activityInstanceId', value: id } });
  await as(ADMIN).checkin({ checkinReasonId, peopleHashes: [MEI] });
  const count = () =>
    allEntries(school).filter(one => one.personHash === MEI && one.reason === 'Robotics').length;
  const before = count();
  await leave(world, id);
  // Holds for both outcomes: after a removal there is no registration at all, and after a move
  // there is one with another instance.
  expect(store.registrations.get(RUNNING)!.get(MEI)?.instanceId).not.toBe(id);
  // The check-in gave one entry. It is taken back when the student leaves or is moved, and stays
  // when the activity is cancelled.
  expect([before, count()]).toEqual([1, kept]);
});

it("takes a scanned activity for its place in today's present or next period", async () => {
  const { store, as, register } = setUp();
  store.activities.get(QUIET_STUDY)!.enableSelfCheckin = true;
  // A scan sends only the activity. The service has to work out which period, and so which
  // instance, is meant.
  const scan = (flexTimeActivityId: number) => as(MEI).selfCheckIn({ flexTimeActivityId });
  clock.advance(30 * 60_000);
  await register(MEI);
  expect((await scan(QUIET_STUDY)).errorMessage).toBe('');
  expect(store.registrations.get(COMING)!.get(MEI)?.checkin).toBeDefined();
  // Five more hours put the clock past the last period of the day that offers this activity, so
  // there is nothing left to check in to.
  clock.advance(5 * 3_600_000);
  expect((await scan(QUIET_STUDY)).errorMessage).toContain('today');
});

it('clones a period with its activities and the wanted students, but without check-ins', async () => {
  const { store, as } = setUp();
  const source = store.periods.get(ENDED)!;
  // Only assignments are expected in the copy, because the request asks for cloneAssigned and
  // nothing else.
  const assigned = [...store.registrations.get(ENDED)!.values()].filter(
    one => one.cannotUnregister,
  );
  // The fields still carry the ID of the source, so the check for a new ID below proves that
  // cloning doesn't overwrite the old period.
  const { $typeName, ...fields } = source;
  const date = { ...source.date!, day: source.date!.day + 1 };
  const copy = await as(ADMIN).cloneFlexTimePeriod({
    flexTimePeriod: { ...fields, date },
    cloneAssigned: true,
  });
  expect(copy.id).not.toBe(ENDED);
  expect(copy.date).toMatchObject(date);
  expect(copy.activityInstances).toHaveLength(store.activities.size);
  const copied = [...store.registrations.get(copy.id)!.values()];
  // Sorted on both sides, because the order of registrations doesn't matter here.
  expect(copied.map(one => one.personHash).sort()).toEqual(
    assigned.map(one => one.personHash).sort(),
  );
  expect(copied.some(one => one.checkin)).toBe(false);
});

it.each<[string, Setup]>([
  ['the no-registration list', inList('FLEX_NO_REGISTRATION', IVO)],
  ['a no-party group', inList('NO_PARTY', IVO, MEI)],
])('clones no registration against %s, and notifies the others', async (_list, prepare) => {
  const world = setUp();
  const { school, store, as, assign, period } = world;
  store.activities.get(QUIET_STUDY)!.registrationLimit = 1;
  await assign(ADMIN, [MEI, IVO], QUIET_STUDY, { bypassRestrictions: true });
  // Applied after the assignments, so the source period holds registrations that the list now
  // forbids. Cloning has to judge them anew and not copy them blindly.
  void prepare(world);
  const { $typeName, ...flexTimePeriod } = period;
  const before = notificationsOf(school, MEI).length;
  const { id } = await as(ADMIN).cloneFlexTimePeriod({ flexTimePeriod, cloneAssigned: true });
  // Ivo is left out in both rows. Mei stays, even where she shares the group with him, because the
  // conflict is gone once he isn't there.
  expect([...store.registrations.get(id)!.keys()]).toEqual([MEI]);
  expect(notificationsOf(school, MEI)).toHaveLength(before + 1);
});

it('accepts a period that has begun, but no new start in the past', async () => {
  const { store, as } = setUp();
  const { $typeName, ...running } = store.periods.get(RUNNING)!;
  // Each save lays its changes over the fields read at the start, not over the result of the save
  // before.
  const save = (fields: object) =>
    as(ADMIN).upsertFlexTimePeriod({ flexTimePeriod: { ...running, ...fields } });
  // The start already lies in the past, but it is unchanged, so other fields can still be edited.
  expect((await save({ title: 'Club hour', enableStudentManagement: false })).title).toBe(
    'Club hour',
  );
  expect(store.periods.get(RUNNING)!.enableStudentManagement).toBe(false);
  const earlier = subMinutes(periodStart(store.periods.get(RUNNING)!), 5);
  // The first eight characters of the time string are hours, minutes and seconds, as in 09:55:00.
  const startTime = earlier.toTimeString().slice(0, 8);
  await expect(save({ startTime })).rejects.toThrow('in the past');
  // An end equal to the start is refused too, so a period can't have a length of zero.
  await expect(save({ endTime: running.startTime })).rejects.toThrow('End time');
});

it('keeps only the leavers who attended an old period that is moved to a coming day', async () => {
  const { school, store, as } = setUp();
  const registered = store.registrations.get(ENDED)!;
  const all = [...registered.values()];
  // One leaver who attended and one who didn't. They share everything else that matters here, so
  // the difference at the end comes from the check-in.
  const leavers = [all.find(one => one.checkin)!, all.find(one => !one.checkin)!];
  for (const { personHash } of leavers)
    storePerson(school, { ...school.people.get(personHash)!, isArchived: true });
  // Archiving a person must not rewrite a period that is over, so both registrations are still
  // there.
  expect([...registered.values()], 'their past stays').toEqual(all);

  const { $typeName, ...ended } = store.periods.get(ENDED)!;
  const flexTimePeriod = { ...ended, date: toDateTime(addDays(clock.now(), 1)) };
  await as(ADMIN).upsertFlexTimePeriod({ flexTimePeriod });
  // On a coming day, the registration of an archived student without a check-in makes no sense and
  // is dropped. The one with a check-in records attendance and stays.
  expect([...registered.values()]).toEqual(all.filter(one => one !== leavers[1]));
});

it('lists each activity once, without the other activities of its period', async () => {
  const { as } = setUp();
  const { flexTimeActivityInstances: found } = await as(MEI).listFlexTimeActivityInstances({
    periodId: COMING,
  });
  expect(found).toHaveLength(30);
  expect(
    found.every(one => one.period?.id === COMING && !one.period.activityInstances.length),
  ).toBe(true);
  // Students can't find out where a classmate is.
  const where = await as(MEI).listFlexTimeActivityInstances({ personHashes: [IVO] });
  // The question is answered with an empty list and not refused, unlike getMyRegistrations for a
  // classmate.
  expect(where.flexTimeActivityInstances).toEqual([]);
  const own = await as(OSKAR).listFlexTimePeriods({ fetchOnlyMyActivities: true });
  expect(own.flexTimePeriods.flatMap(one => one.activityInstances)).toEqual([]);
});

it('gives each activity lists of its own, which its teacher may change', async () => {
  const { as, store } = setUp();
  const { $typeName, id, ...robotics } = store.activities.get(ROBOTICS)!;
  // The ID is left out, so this would create a new activity. It still names the teacher list of
  // Robotics, and sharing that list would let a change to one activity affect the other.
  const copy = as(DELE).upsertFlexTimeActivity({ flexTimeActivity: { ...robotics, name: 'Copy' } });
  await expect(copy).rejects.toThrow('list of its own');
  const { teacherListId, ...rest } = robotics;
  const saved = await as(DELE).upsertFlexTimeActivity({
    flexTimeActivity: { ...rest, name: 'Copy' },
  });
  expect(saved).toMatchObject({ name: 'Copy', createdByPerson: { hash: DELE } });
});

it('tells staff where a student is registered only if they may see the student', async () => {
  const { as, school, store } = setUp('farid-nielsen');
  const countFor = async (student: string) => {
    const request = { personHashes: [student] };
    return (await as('farid-nielsen').listFlexTimeActivityInstances(request))
      .flexTimeActivityInstances.length;
  };
  // Taken from the ended period, because setUp has emptied the coming one.
  const registered = [...store.registrations.get(ENDED)!.keys()];
  const studentOf = (group: string) =>
    registered.find(hash => school.people.get(hash)!.parentGroup![0] === group)!;
  // The first parent group is the student's school. This caller may see students of the high
  // school, but not those of the middle school.
  expect(await countFor(studentOf('ridgeline-high'))).toBeGreaterThan(0);
  expect(await countFor(studentOf('ridgeline-middle'))).toBe(0);
});

describe('in a district', () => {
  const [OWNER, MANAGER] = ['vincent-amari', 'bettina-krause'];
  /** Students of the manager's school, and of the two others. */
  const [HIGH, MIDDLE, ELEMENTARY] = ['pavel-holt', 'ana-meyer', 'noah-ivanova-2'];
  const BASKETBALL_OF_HIGH = 106;

  // Robotics has a teacher of the high school and an additional one of the elementary school.
  it.each([
    [BASKETBALL_OF_HIGH, HIGH, true],
    [BASKETBALL_OF_HIGH, MIDDLE, false],
    [ROBOTICS, ELEMENTARY, true],
    [ROBOTICS, MIDDLE, false],
    [ADVISORY, MIDDLE, true],
  ])('activity %i is open to %s: %s', async (activityId, student, isOpen) => {
    // Kenji takes Clara's place as additional teacher, which is what opens Robotics to the
    // elementary student.
    const { as, assign, instanceOf, register, store } = setUp(MANAGER, 'kenji-quinn');
    const isOffered = async () => {
      const { id } = instanceOf(activityId);
      const { flexTimeActivityInstances: all } = await as(student).listFlexTimeActivityInstances(
        {},
      );
      return all.some(one => one.id === id);
    };
    expect(await isOffered()).toBe(isOpen);
    expect((await register(student, activityId)).error).toBe(
      isOpen ? '' : "This is only for students of the teacher's school.",
    );
    // Not even the owner can bypass the school rule, unlike the restrictions in the table further
    // up.
    const options = { bypassRestrictions: true };
    const { error } = await assign(OWNER, [student], activityId, options);
    expect(error.map(({ code }) => code)).toEqual(isOpen ? [] : ['OTHER_SCHOOL']);
    if (isOpen) return;

    const { id: instanceId } = instanceOf(activityId);
    const before = [...store.registrations.get(ENDED)!.values()][0]!;
    const registration = { ...before, periodId: COMING, instanceId, personHash: student };
    // Written straight into the store, because every call would refuse this registration. A
    // student who already has a place must still see the activity, even if it is closed to them.
    store.registrations.get(COMING)!.set(student, registration);
    expect(await isOffered()).toBe(true);
  });

  it('keeps the manager of one school from deleting the registrations of another', async () => {
    const { as, instanceOf, register, store } = setUp(MANAGER);
    const { id } = instanceOf(ADVISORY);
    await register(HIGH, ADVISORY);
    await register(MIDDLE, ADVISORY);
    const refused = { code: Code.FailedPrecondition };
    // The manager may delete periods, so the code isn't PermissionDenied. What stands in the way
    // is the registration of the student from the other school.
    await expect(as(MANAGER).deleteFlexTimePeriod({ id: COMING })).rejects.toMatchObject(refused);
    await expect(as(MANAGER).deleteFlexTimeActivityInstance({ id })).rejects.toMatchObject(refused);
    const { id: activityId } = await as(MANAGER).upsertFlexTimeActivity({
      flexTimeActivity: { name: 'Origami', createdByPerson: { hash: MANAGER } },
    });
    // Keeps the instance but gives it another activity. That would take the place away from both
    // students, so it is refused like a deletion.
    const replacement = { flexTimeActivityInstances: [{ id, activityId }] };
    await expect(as(MANAGER).upsertFlexTimeActivityInstance(replacement)).rejects.toMatchObject(
      refused,
    );
    expect([...store.registrations.get(COMING)!.keys()]).toEqual([HIGH, MIDDLE]);

    // With the foreign registration gone, the one of the manager's own student doesn't prevent the
    // deletion.
    store.registrations.get(COMING)!.delete(MIDDLE);
    await as(MANAGER).deleteFlexTimePeriod({ id: COMING });
    expect(store.periods.has(COMING)).toBe(false);
  });

  it('keeps the manager of one school from moving a period of another', async () => {
    const { as, register, store, period } = setUp(MANAGER);
    await register(MIDDLE, ADVISORY);
    const { $typeName, ...fields } = period;
    const save = (change: object) =>
      as(MANAGER).upsertFlexTimePeriod({ flexTimePeriod: { ...fields, ...change } });
    const later = { ...period.date!, day: period.date!.day + 1 };
    const refused = { code: Code.FailedPrecondition };
    // Date and time affect the registered student of the other school, so neither may change. The
    // title may, as the next save shows.
    await expect(save({ date: later })).rejects.toMatchObject(refused);
    await expect(save({ endTime: '23:59:00' })).rejects.toMatchObject(refused);
    expect((await save({ title: 'Club hour' })).title).toBe('Club hour');

    store.registrations.get(COMING)!.delete(MIDDLE);
    expect((await save({ date: later })).date).toMatchObject(later);
  });

  it("keeps another school's teacher when a manager saves the activity", async () => {
    const { as, school, store } = setUp(MANAGER);
    const foreign = [...store.activities.values()].find(
      ({ createdByPerson }) =>
        school.people.get(createdByPerson!.hash)!.parentGroup?.[0] === 'ridgeline-middle',
    )!;
    // The copy includes the present teacher, so a plain rename sends that person back unchanged
    // and passes.
    const { $typeName, ...fields } = foreign;
    const save = (change: object) =>
      as(MANAGER).upsertFlexTimeActivity({ flexTimeActivity: { ...fields, ...change } });
    const saved = await save({ name: 'Origami' });
    expect(saved.name).toBe('Origami');
    expect(saved.createdByPerson!.hash).toBe(fields.createdByPerson!.hash);
    // Naming someone else as teacher would take the activity away from the other school, even if
    // the manager names herself.
    await expect(save({ createdByPerson: { hash: MANAGER } })).rejects.toThrow('another school');
  });

  it('counts for the manager of one school only its students, but all taken seats', async () => {
    const { as, instanceOf, register, school } = setUp(MANAGER);
    await register(HIGH, ADVISORY);
    await register(MIDDLE, ADVISORY);
    const { id } = instanceOf(ADVISORY);
    const periods = (await as(MANAGER).listFlexTimePeriods({})).flexTimePeriods;
    const { activityInstances, totalSpaces } = periods.find(one => one.id === COMING)!;
    // One of the two registered students belongs to the manager's school, and the overview of
    // periods counts only that one.
    expect(activityInstances.find(one => one.id === id)!.registered).toBe(1);
    const students = [...school.people.values()].filter(one => one.role === 'STUDENT');
    expect(totalSpaces).toBe(
      students.filter(one => one.parentGroup![0] === 'ridgeline-high').length,
    );
    const { flexTimeActivityInstances: all } = await as(MANAGER).listFlexTimeActivityInstances({});
    // This list shows how full the activity is, so both students count. Showing one would suggest
    // a free seat that is already taken.
    expect(all.find(one => one.id === id)!.registered).toBe(2);
  });
});
