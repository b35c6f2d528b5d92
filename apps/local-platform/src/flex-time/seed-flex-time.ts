/*
 * Builds the first FlexTime store of a school, with every activity offered in every period and
 * most students placed. `seedFlexTime` creates the instances of a period and passes them to the
 * function from `createPlacement`. That function keeps its random source and its id counter
 * between periods, so changing the order of periods, students or draws changes the seeded data. A
 * new school gets a store without activities and periods.
 */
import { addMinutes } from 'date-fns/addMinutes';
import { subDays } from 'date-fns/subDays';
import { hasPeriodEnded, periodStart } from '#domain/flex-time/flex-period.ts';
import { MembershipListFlag } from '#domain/membership-list/membership-list-flag.ts';
import type { FlexTimeActivity, FlexTimePeriod } from '#generated/flex_time';
import { isStudent } from '../checkin/checkins.ts';
import { activeLists } from '../hall-pass/pass-rights.ts';
import { peopleAtStart } from '../people/people-at-start.ts';
import { matchesRestriction } from '../restriction/matches-restriction.ts';
import type { Person, School } from '../school.ts';
import { createRandom } from '../seed/create-random.ts';
import { reasonIdOf, saveActivityReason } from './activity-reason.ts';
import type { FlexStore, StoredInstance, StoredRegistration } from './flex-store.ts';
import { isOpenTo } from './own-students.ts';
import { settleDemoStudent } from './seed-demo-student.ts';
import { OVERBOOKED_INDEX, seededActivities } from './seeded-activities.ts';
import { seededPeriods } from './seeded-periods.ts';

/**
 * Instances count up from 2001 and registrations from 100001, which leaves room for 98000
 * instances before the two ranges meet. Later registrations take `++lastId`, so the first of them
 * is 1000001.
 */
const FIRST_INSTANCE_ID = 2001;
const FIRST_REGISTRATION_ID = 100_001;
const FIRST_FREE_ID = 1_000_000;
const PLACED_PERCENT = 86;

export function seedFlexTime(school: School): FlexStore {
  const students = peopleAtStart(school).filter(isStudent);
  const activities = school.isNew ? [] : seededActivities(school, students.length);
  const periods = school.isNew ? [] : seededPeriods(school);
  const place = createPlacement(school, students, activities);

  const instances = new Map<number, StoredInstance>();
  const registrations: FlexStore['registrations'] = new Map();
  for (const period of periods) {
    const offered = activities.map((activity): StoredInstance => {
      // The map grows with each instance, so ids run on from one period to the next. With 10
      // activities, the second period starts at 2011.
      const id = FIRST_INSTANCE_ID + instances.size;
      const { createdBy } = activity;
      // The reason belongs to the instance, not the activity, so an activity has a separate one in
      // each period.
      const checkinReasonId = reasonIdOf(id);
      const instance = {
        id,
        activityId: activity.id,
        periodId: period.id,
        createdBy,
        checkinReasonId,
      };
      instances.set(id, instance);
      saveActivityReason(school, checkinReasonId, activity);
      return instance;
    });
    registrations.set(period.id, place(period, offered));
  }
  const store: FlexStore = {
    activities: new Map(activities.map(activity => [activity.id, activity])),
    archivedIds: new Set(),
    deletedIds: new Set(),
    periods: new Map(periods.map(period => [period.id, period])),
    instances,
    registrations,
    lastId: FIRST_FREE_ID,
  };
  // Comes last, because it searches the finished instances and registrations and takes new ids
  // from `lastId`.
  settleDemoStudent(school, store);
  return store;
}

/**
 * Returns a function that registers most students in a period. They often choose the same
 * activities.
 */
function createPlacement(
  school: School,
  students: readonly Person[],
  activities: readonly FlexTimeActivity[],
) {
  const random = createRandom(`${school.seededName} flex time`);
  const now = school.seededAt;
  let lastId = FIRST_REGISTRATION_ID;
  const noPartyGroups = activeLists(school, 'NO_PARTY').filter(({ flags }) =>
    flags.includes(MembershipListFlag.FLEX_TIME_ENABLED),
  );
  const order = [...activities.keys()];
  // Who is admitted doesn't depend on the period, so it is worked out once. The sets have the same
  // order as `activities`, and one index serves for both.
  const admits = activities.map(activity => {
    const admitted = students
      .filter(isOpenTo(school, activity))
      .filter(student => matchesRestriction(school, student, activity.restriction));
    return new Set(admitted.map(({ hash }) => hash));
  });

  // A single draw decides whether somebody comes and whether they are late. Below 6 they are 8
  // minutes late. A draw of 80 is a check-in if the period has ended, where the limit is 94, but
  // not while it is running, where it is 72.
  function checkinAt(start: Date, hasEnded: boolean): Pick<StoredRegistration, 'checkin'> {
    const comes = random.below(100);
    if (start > now || comes >= (hasEnded ? 94 : 72)) return {};
    const isTardy = comes < 6;
    const time = addMinutes(start, isTardy ? 8 : random.below(5));
    // In a period that has just begun the drawn time may still lie ahead, so it is cut off at the
    // seeding time.
    return { checkin: { time: time < now ? time : now, isTardy, note: '' } };
  }

  return (period: FlexTimePeriod, offered: readonly StoredInstance[]) => {
    const inPeriod = new Map<string, StoredRegistration>();
    const [start, hasEnded] = [periodStart(period), hasPeriodEnded(period, now)];
    // Registrations are dated one to three days before this, so those for future periods don't get
    // a date in the future.
    const lastDay = start < now ? start : now;
    // Starting at -2 lets two students too many into this activity: with a limit of 20, the count
    // reaches 20 only after 22 students.
    const taken = activities.map((_, index) => (index === OVERBOOKED_INDEX ? -2 : 0));
    // Members of the same group must not meet in one activity. Only those already placed count, so
    // the student who comes later in the list has to go elsewhere.
    const isApart = (hash: string, instanceId: number) =>
      noPartyGroups.every(
        ({ members }) =>
          !members.includes(hash) ||
          members.every(other => inPeriod.get(other)?.instanceId !== instanceId),
      );
    const hasPlace = (index: number, hash: string) => {
      const { registrationLimit } = activities[index]!;
      // An activity without a limit, or with a limit of 0, always has a seat.
      const hasSeat = !registrationLimit || taken[index]! < registrationLimit;
      return hasSeat && admits[index]!.has(hash) && isApart(hash, offered[index]!.id);
    };
    for (const [position, { hash }] of students.entries()) {
      if (random.below(100) >= PLACED_PERCENT) continue;
      // The wish depends on the position in the list, and from there the activities are tried in
      // turn. With 10 activities, position 3 and a draw of 1 give 22, so index 2 is tried first,
      // then 3.
      const first = position * 7 + random.below(3);
      const steps = order.find(step => hasPlace((first + step) % order.length, hash));
      // Compared with undefined because 0 steps means that the first wish had a place. A student
      // who fits nowhere stays unregistered.
      if (steps === undefined) continue;
      const index = (first + steps) % order.length;
      taken[index]!++;
      const { allowStudentToRegister, createdByPerson } = activities[index]!;
      // Where students can't register themselves, everybody is assigned; elsewhere 4 in 10 are. An
      // assignment is recorded as made by the activity's creator, any other registration as made
      // by the student.
      const cannotUnregister = !allowStudentToRegister || random.below(10) < 4;
      inPeriod.set(hash, {
        id: lastId++,
        periodId: period.id,
        instanceId: offered[index]!.id,
        personHash: hash,
        byHash: cannotUnregister ? createdByPerson!.hash : hash,
        date: subDays(lastDay, 1 + random.below(3)),
        cannotUnregister,
        ...checkinAt(start, hasEnded),
      });
    }
    return inPeriod;
  };
}
