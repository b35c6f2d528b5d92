import { createClient } from '@connectrpc/connect';
import { addDays } from 'date-fns/addDays';
import { addHours } from 'date-fns/addHours';
import { endOfDay } from 'date-fns/endOfDay';
import { isSameDay } from 'date-fns/isSameDay';
import { subDays } from 'date-fns/subDays';
import { subMonths } from 'date-fns/subMonths';
import { expect, it } from 'vitest';
import { toDateTime } from '#domain/date/proto-date-converters.ts';
import { AutomationManager } from '#generated/services/automation_manager';
import { CheckinManager } from '#generated/services/checkin_manager';
import { FlexTimeManager } from '#generated/services/flex_time_manager';
import { HallPassManager } from '#generated/services/hall_pass_manager';
import { MembershipListManager } from '#generated/services/membership_list_manager';
import { PbisManager } from '#generated/services/pbis_manager';
import { PointsManager } from '#generated/services/points_manager';
import { RegistrationManager } from '#generated/services/registration_manager';
import { TARDY_POLICY, automationGroups, countersOf } from './behaviors/automations.ts';
import { behaviorRecords } from './behaviors/behavior-records.ts';
import { behaviorTypes, consequenceTypes } from './behaviors/behavior-types.ts';
import { checkins } from './checkin/checkins.ts';
import { saveReason, schoolReasons } from './checkin/reasons.ts';
import { SCHOOL_MORNING, clock } from './clock.ts';
import { flexStore } from './flex-time/flex-store.ts';
import { hallPasses, isOver, isTakenBack, typeOf } from './hall-pass/hall-passes.ts';
import { loadServices } from './load-services.ts';
import { membershipLists } from './membership-list/membership-lists.ts';
import { allEntries } from './points/ledger.ts';
import { sumPoints } from './points/points-entry.ts';
import { testPlatform } from './test-platform.ts';

const services = await loadServices();
const [OFFICE, ALEX] = ['helen-marchetti', 'alex-new'];
const DAY = 24 * 60 * 60 * 1000;
const FLEX_PERIOD = 502;
/** Alex has been tardy this often. The next time triggers nothing, but the one after it does. */
const TARDIES = 5;

const named = <T extends { readonly name: string }>(items: Iterable<T>, name: string): T =>
  [...items].find(one => one.name === name)!;

/** A school with a new student, who has no records, and what the office does there. */
function setUp() {
  const { school, transportFor } = testPlatform(services, { now: SCHOOL_MORNING });
  const transport = transportFor(OFFICE);
  const office = {
    ...createClient(AutomationManager, transport),
    ...createClient(HallPassManager, transport),
    ...createClient(CheckinManager, transport),
    ...createClient(FlexTimeManager, transport),
    ...createClient(MembershipListManager, transport),
    ...createClient(PbisManager, transport),
    ...createClient(PointsManager, transport),
    ...createClient(RegistrationManager, transport),
  };
  const [behaviors, consequences] = [behaviorTypes(school), consequenceTypes(school)];
  const records = behaviorRecords(school);
  const lists = membershipLists(school);
  const sticker = (name: string) => named(lists.values(), name).id;
  const passTypeId = named(hallPasses(school).types, 'Restroom').id;
  const disruption = named(behaviors.all(), 'Disruption');
  const phone = named(behaviors.all(), 'Phone in class');
  for (const type of [disruption, phone]) behaviors.save({ ...type, hallPassTypeId: passTypeId });
  const { hallPassId } = named(schoolReasons(school), 'Late arrival');
  saveReason(school, { name: 'Excused lateness', active: true, hallPassId });
  saveReason(school, { name: 'Sent out', active: true, behaviorId: disruption.id });
  saveReason(school, { name: 'Phone taken', active: true, behaviorId: phone.id });
  const blank = { ...named(consequences.all(), 'Warning'), id: 0 };
  consequences.save({ ...blank, name: 'Barred', stickerId: sticker('No Access') });
  consequences.save({ ...blank, name: 'Rides', stickerId: sticker('Bus rider') });
  consequences.save({ ...blank, name: 'Pardoned', removeStickerId: sticker('No Access') });

  const mei = school.people.get('mei-tanaka')!;
  const joined = { joined: school.seededAt, studentId: '990001', email: 'alex@mail.example' };
  school.people.set(ALEX, { ...mei, ...joined, hash: ALEX });
  countersOf(school, TARDY_POLICY.id).set(ALEX, { count: TARDIES });

  const lastOf = (byId: ReadonlyMap<number, unknown>) => Math.max(...byId.keys());
  const reasonId = (name: string) => named(schoolReasons(school), name).id;
  const instance = (activity: string) =>
    [...flexStore(school).instances.values()].find(
      ({ activityId, periodId }) =>
        periodId === FLEX_PERIOD && flexStore(school).activities.get(activityId)!.name === activity,
    )!;

  const checkIn = (checkinReasonId: number, isTardy = false) =>
    office.checkin({
      checkinReasonId,
      peopleHashes: [ALEX],
      bypassMultiCheck: true,
      meta: { isTardy },
    });
  const correct = (reason: string, time: Date) => {
    const checkin = { reasonId: reasonId(reason), checkinTime: toDateTime(time) };
    const { lastId: id } = checkins(school);
    return office.updateCheckin({ checkin: { checkin: { ...checkin, id } } });
  };

  const retype = (id: number, name: string) => {
    const consequence = { id, typeId: named(consequences.all(), name).id };
    const issuedAt = toDateTime(clock.now());
    return office.updateConsequence({ consequence: { consequence: { ...consequence, issuedAt } } });
  };

  const postpone = (id: number) => {
    const { typeId, issuedAt, completedAt } = records.consequences.byId.get(id)!;
    const completeBy = toDateTime(addDays(endOfDay(clock.now()), 1));
    const times = { issuedAt: toDateTime(issuedAt), completeBy };
    const served = completedAt && { completedAt: toDateTime(completedAt) };
    const consequence = { id, typeId, ...times, ...served };
    return office.updateConsequence({ consequence: { consequence } });
  };

  /** What the office can do. The name of a reason, type or activity may follow after a colon. */
  const steps: Readonly<Record<string, (name: string) => Promise<unknown>>> = {
    'check in': name => checkIn(reasonId(name)),
    'archive the check-in': () => office.archiveCheckin({ ids: [checkins(school).lastId] }),
    'correct the reason': name => correct(name, SCHOOL_MORNING),
    'it was today': name => correct(name, SCHOOL_MORNING),
    'it was last month': name => correct(name, subMonths(SCHOOL_MORNING, 1)),
    'it was yesterday': name => correct(name, subDays(SCHOOL_MORNING, 1)),

    'end the pass': () =>
      office.expireHallPass({ hallPassId: hallPasses(school).passes.at(-1)!.id }),

    'postpone the pass'() {
      const { id, typeId } = hallPasses(school).passes.at(-1)!;
      const startDateTime = toDateTime(addHours(clock.now(), 1));
      return office.updateHallPass({ hallPass: { hallPass: { id, typeId, startDateTime } } });
    },

    behavior: name =>
      office.createBehavior({ typeId: named(behaviors.all(), name).id, recipientIds: [ALEX] }),
    'archive the behavior'() {
      const id = lastOf(records.behaviors.byId);
      return office.deleteBehavior({ id, ids: [id, id] });
    },
    'switch the automation'(state) {
      const automation = { ...automationGroups(school).require(TARDY_POLICY.id) };
      return office.updateAutomation({ automation: { ...automation, active: state === 'on' } });
    },
    'reset the points': () => office.resetSorlaPointsHistory({}),
    'reset the counters': () =>
      office.resetAllAutomations({ automationIds: [TARDY_POLICY.id], counterValue: TARDIES }),
    async 'correct the behavior'(name) {
      const { behavior } = await office.getBehavior({ id: lastOf(records.behaviors.byId) });
      const pbisTypeId = named(behaviors.all(), name).id;
      await office.updateBehavior({ behavior: { behavior: { ...behavior!, pbisTypeId } } });
    },

    consequence: name =>
      office.createConsequences({
        consequences: { type: named(consequences.all(), name).id, issuedTo: [ALEX] },
      }),
    'detention for today': () => {
      const type = named(consequences.all(), 'Lunch detention');
      const overdueAction = { overdueActionId: named(consequences.all(), 'Warning').id };
      consequences.save({ ...type, ...overdueAction, overdueActionType: 'ESCALATE' });
      const completeBy = toDateTime(endOfDay(clock.now()));
      return office.createConsequences({
        consequences: { type: type.id, issuedTo: [ALEX], completeBy },
      });
    },
    'the one before was served': () => {
      const id = lastOf(records.consequences.byId) - 1;
      const { typeId, issuedAt } = records.consequences.byId.get(id)!;
      const times = { issuedAt: toDateTime(issuedAt), completedAt: toDateTime(clock.now()) };
      return office.updateConsequence({ consequence: { consequence: { id, typeId, ...times } } });
    },
    'it is due tomorrow': () => postpone(lastOf(records.consequences.byId)),
    'the one before is due tomorrow': () => postpone(lastOf(records.consequences.byId) - 1),
    'a day passes'() {
      clock.advance(DAY);
      return Promise.resolve();
    },
    'mark it as completed': () =>
      office.completeConsequence({ id: lastOf(records.consequences.byId) }),
    'archive the last consequence': () =>
      office.deleteConsequence({ id: lastOf(records.consequences.byId) }),
    'archive the one before': () =>
      office.deleteConsequence({ id: lastOf(records.consequences.byId) - 1 }),
    'correct the consequence': name => retype(lastOf(records.consequences.byId), name),
    'correct the one before': name => retype(lastOf(records.consequences.byId) - 1, name),
    'assign the sticker': name =>
      office.addMembersToMembershipList({ listId: sticker(name), personHash: [ALEX] }),
    'remove the sticker': name =>
      office.removeMembersFromMembershipList({ listId: sticker(name), personHash: [ALEX] }),

    register: name =>
      office.assign({
        personHash: [ALEX],
        id: { case: 'activityInstanceId', value: instance(name).id },
        bypassRestrictions: true,
      }),
    choose: name =>
      createClient(RegistrationManager, transportFor(ALEX)).register({
        personHash: ALEX,
        id: { case: 'activityInstanceId', value: instance(name).id },
      }),
    attend: name => checkIn(instance(name).checkinReasonId),
    'attend late': name => checkIn(instance(name).checkinReasonId, true),
    unregister: name => office.deleteRegistration({ id: instance(name).id, personHash: [ALEX] }),
    'cancel the activity': name => office.deleteFlexTimeActivityInstance({ id: instance(name).id }),
  };

  /** Everything that the school now has on record about the student, except for check-ins. */
  function onRecord(): string {
    const own = <T extends { readonly studentHash: string }>(byId: ReadonlyMap<number, T>) =>
      [...byId.values()].filter(({ studentHash }) => studentHash === ALEX);
    const points = sumPoints(allEntries(school).filter(({ personHash }) => personHash === ALEX));
    const counted = countersOf(school, TARDY_POLICY.id).get(ALEX)!.count - TARDIES;
    const found = [
      ...own(records.behaviors.byId).map(({ typeId, issuedAt }) => {
        const isToday = isSameDay(issuedAt, clock.now());
        return `${behaviors.require(typeId).name}${isToday ? '' : ' earlier'}`;
      }),
      counted && `counted ${counted}`,
      points && `points ${points}`,
      ...own(records.consequences.byId).map(
        ({ typeId, completedAt }) =>
          `${consequences.require(typeId).name} ${completedAt ? 'done' : 'open'}`,
      ),
      ...hallPasses(school)
        .passes.filter(pass => pass.recipientPersonView!.personHash === ALEX && !isTakenBack(pass))
        .map(pass => `${typeOf(school, pass)!.name} pass${isOver(pass) ? ' ended' : ''}`),
      ...[...lists.values()].flatMap(({ members, name }) =>
        members.includes(ALEX) ? `on ${name}` : [],
      ),
    ];
    return found.filter(Boolean).join(', ') || 'nothing';
  }
  return { steps, onRecord };
}

const LATE = 'Tardy, counted 1, points -1, Locker pass';

// prettier-ignore
it.each([
  // What was recorded, how it is taken back, and what is left.
  ['check in: Late arrival', 'archive the check-in', 'nothing'],
  ['check in: Late arrival', 'archive the check-in, check in: Late arrival', LATE],
  ['check in: Late arrival', 'correct the reason: Breakfast club', 'points 1'],
  ['check in: Late arrival', 'it was yesterday: Late arrival', 'Tardy earlier, counted 1, points -1, Locker pass'],
  ['check in: Late arrival', 'it was last month: Late arrival', 'Tardy earlier, points -1, Locker pass'],
  ['check in: Late arrival', 'it was last month: Late arrival, it was today: Late arrival', LATE],
  ['switch the automation: off, check in: Late arrival, switch the automation: on', 'it was yesterday: Late arrival', 'Tardy earlier, points -1, Locker pass'],
  ['check in: Late arrival', 'archive the behavior', 'Locker pass'],
  ['check in: Breakfast club', 'correct the reason: Late arrival', 'Tardy, counted 1, points -1'],
  ['check in: Breakfast club', 'it was yesterday: Late arrival', 'Tardy earlier, counted 1, points -1'],

  ['check in: Late arrival, postpone the pass', 'archive the check-in', 'nothing'],
  ['check in: Late arrival', 'correct the reason: Excused lateness', 'Locker pass'],
  ['check in: Late arrival', 'correct the reason: Excused lateness, archive the check-in', 'nothing'],
  ['check in: Late arrival, end the pass', 'correct the reason: Breakfast club', 'points 1, Locker pass ended'],
  ['check in: Sent out', 'correct the reason: Phone taken', 'Phone in class, points -2, Restroom pass'],
  ['check in: Sent out', 'correct the reason: Phone taken, correct the reason: Sent out', 'Disruption, points -2, Restroom pass'],
  ['check in: Sent out', 'correct the reason: Phone taken, archive the check-in', 'nothing'],
  ['check in: Sent out, end the pass', 'correct the reason: Breakfast club', 'points 1, Restroom pass ended'],
  ['check in: Sent out, end the pass', 'correct the reason: Breakfast club, archive the check-in', 'nothing'],

  ['consequence: Lunch detention, check in: Lunch detention', 'archive the check-in', 'Lunch detention open'],
  ['consequence: Lunch detention, check in: Lunch detention', 'correct the reason: Study hall', 'Lunch detention open'],
  ['consequence: Lunch detention, consequence: Lunch detention, check in: Lunch detention', 'archive the check-in, check in: Lunch detention', 'Lunch detention done, Lunch detention open'],
  ['consequence: Lunch detention, check in: Breakfast club', 'correct the reason: Lunch detention', 'Lunch detention done'],
  ['consequence: Lunch detention, mark it as completed, check in: Lunch detention', 'archive the check-in', 'Lunch detention done'],
  ['consequence: Lunch detention, check in: Lunch detention', 'correct the consequence: Warning, archive the check-in', 'Warning done'],
  ['consequence: Lunch detention, check in: Lunch detention', 'it was yesterday: Lunch detention', 'Lunch detention open'],
  ['consequence: Lunch detention, check in: Lunch detention', 'it was yesterday: Lunch detention, it was today: Lunch detention', 'Lunch detention done'],
  ['detention for today, check in: Lunch detention', 'it was yesterday: Lunch detention, a day passes, archive the check-in', 'Lunch detention done, Warning done'],

  ['detention for today, a day passes', 'archive the last consequence', 'Lunch detention open'],
  ['detention for today, check in: Breakfast club, a day passes', 'correct the reason: Lunch detention, archive the last consequence', 'Lunch detention done'],
  ['detention for today, check in: Breakfast club, a day passes', 'correct the reason: Lunch detention, correct the reason: Breakfast club', 'points 1, Lunch detention done, Warning done'],
  ['detention for today, check in: Breakfast club, a day passes', 'correct the reason: Lunch detention, archive the check-in, archive the last consequence', 'Lunch detention open'],
  ['detention for today, check in: Breakfast club, a day passes', 'correct the reason: Lunch detention, archive the last consequence, archive the check-in', 'Lunch detention open'],
  ['detention for today, check in: Breakfast club, a day passes', 'correct the reason: Lunch detention, it was yesterday: Lunch detention, archive the last consequence', 'Lunch detention open'],
  ['detention for today, check in: Breakfast club, a day passes', 'correct the reason: Lunch detention, it was yesterday: Lunch detention, it was today: Lunch detention, archive the last consequence', 'Lunch detention done'],
  ['detention for today, check in: Breakfast club, a day passes', 'correct the reason: Lunch detention, it was yesterday: Lunch detention, the one before is due tomorrow, archive the last consequence', 'Lunch detention open'],
  ['detention for today, a day passes', 'the one before was served, archive the last consequence', 'Lunch detention done'],
  ['detention for today, a day passes', 'correct the one before: Warning, archive the last consequence', 'Warning done'],
  ['detention for today, a day passes', 'the one before is due tomorrow, archive the last consequence, a day passes, a day passes', 'Lunch detention done, Warning done'],
  ['detention for today, a day passes', 'archive the last consequence, it is due tomorrow, a day passes, a day passes', 'Lunch detention done, Warning done'],

  ['behavior: Disruption', 'archive the behavior', 'nothing'],
  ['behavior: Disruption', 'correct the behavior: Great effort', 'Great effort, points 5'],
  ['behavior: Disruption', 'correct the behavior: Phone in class', 'Phone in class, points -2, Restroom pass'],
  ['behavior: Disruption, end the pass', 'correct the behavior: Great effort', 'Great effort, points 5, Restroom pass ended'],
  ['behavior: Disruption, end the pass', 'correct the behavior: Great effort, archive the behavior', 'nothing'],
  ['behavior: Great effort', 'correct the behavior: Disruption', 'Disruption, points -2'],
  ['behavior: Great effort, reset the points', 'correct the behavior: Helping others', 'Helping others'],
  ['behavior: Tardy, reset the counters', 'correct the behavior: Disruption, correct the behavior: Tardy', 'Tardy, points -1'],
  ['behavior: Tardy, behavior: Tardy', 'archive the behavior', 'Tardy, counted 1, points -1, Lunch detention open'],

  ['consequence: Barred', 'archive the last consequence', 'nothing'],
  ['consequence: Barred', 'correct the consequence: Rides', 'Rides done, on Bus rider'],
  ['consequence: Barred, consequence: Barred', 'archive the last consequence', 'Barred done, on No Access'],
  ['consequence: Barred, consequence: Barred', 'archive the one before', 'Barred done, on No Access'],
  ['consequence: Barred, consequence: Barred', 'archive the one before, archive the last consequence', 'nothing'],
  ['assign the sticker: No Access, consequence: Barred', 'archive the last consequence', 'on No Access'],
  ['consequence: Barred, remove the sticker: No Access, assign the sticker: No Access', 'archive the last consequence', 'on No Access'],
  ['consequence: Barred, consequence: Pardoned, assign the sticker: No Access', 'archive the one before', 'Pardoned done, on No Access'],

  ['register: Robotics, attend late: Robotics', 'attend: Robotics', 'points 2'],
  ['register: Robotics, attend late: Robotics', 'unregister: Robotics', 'nothing'],
  ['register: Robotics, attend late: Robotics', 'register: Basketball', 'nothing'],
  ['choose: Robotics, attend late: Robotics', 'choose: Quiet study', 'Tardy, counted 1, points 1'],
  ['register: Robotics, attend late: Robotics', 'attend: Robotics, attend late: Robotics', 'Tardy, counted 1, points 1'],
  ['register: Robotics, attend late: Robotics', 'cancel the activity: Robotics', 'Tardy, counted 1, points 1'],
  ['register: Robotics, attend late: Robotics', 'cancel the activity: Robotics, register: Basketball, unregister: Basketball', 'Tardy, counted 1, points 1'],
  ['register: Robotics, attend late: Robotics', 'cancel the activity: Robotics, register: Basketball, attend: Basketball', 'points 1'],
])('%s | %s | %s', async (recorded, takenBack, left) => {
  const { steps, onRecord } = setUp();
  for (const step of `${recorded}, ${takenBack}`.split(', ')) {
    const [action = '', name = ''] = step.split(': ');
    await steps[action]!(name);
  }
  expect(onRecord()).toBe(left);
});

it('archives what is left of a selection, after a colleague has archived some of it', async () => {
  const { school, transportFor } = testPlatform(services, { now: SCHOOL_MORNING });
  const { archiveCheckin } = createClient(CheckinManager, transportFor(OFFICE));
  const { deleteBehavior, deleteConsequence } = createClient(PbisManager, transportFor(OFFICE));
  const { behaviors, consequences } = behaviorRecords(school);
  for (const [byId, archive] of [
    [checkins(school).byId, archiveCheckin],
    [behaviors.byId, deleteBehavior],
    [consequences.byId, deleteConsequence],
  ] as const) {
    const ids = [...byId.keys()].slice(-2);
    await archive({ ids: ids.slice(1) });
    await archive({ ids });
    expect(ids.filter(id => byId.has(id))).toEqual([]);
  }
});
