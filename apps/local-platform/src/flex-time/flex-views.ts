/*
 * Builds the messages for activities, instances and periods from what the store and the school
 * hold at the moment of the call. flexViews reads the time and the set of counted students once
 * and keeps two caches, so an activity is converted once and a period is counted once, however
 * many instances refer to it. Because the caches aren't refreshed, each answer needs its own
 * flexViews, created after the changes it has to show. instanceInPeriod combines activityOf and
 * countIn, and instanceView and periodWith nest its result in opposite directions. offerOf does
 * without the counts.
 */
import { create } from '@bufbuild/protobuf';
import { periodStart } from '#domain/flex-time/flex-period.ts';
import type { FlexTimeActor } from '#domain/flex-time/flex-time-rights.ts';
import {
  type FlexTimeActivity,
  FlexTimeActivitySchema,
  type FlexTimePeriod,
  FlexTimePeriodSchema,
} from '#generated/flex_time';
import { isStudent } from '../checkin/checkins.ts';
import { clock } from '../clock.ts';
import { bannerOf } from '../libraries/banners.ts';
import { membershipLists, presentMembers } from '../membership-list/membership-lists.ts';
import { isThereOn } from '../people/people-at-start.ts';
import { displayNameOf } from '../people/person-view.ts';
import { type SchoolActor, actorOf } from '../roles/actor-of.ts';
import type { Person, School } from '../school.ts';
import { attendanceOf } from './attendance.ts';
import { ACTIVITY_TYPES } from './activity-types.ts';
import { type StoredInstance, flexStore, registrationsIn } from './flex-store.ts';

export const flexActorOf = (school: School, person: Person): SchoolActor & FlexTimeActor => ({
  ...actorOf(school, person),
  hash: person.hash,
});

/**
 * Replaces the stored person, type, banner and teacher list with current data. `$typeName` has to
 * go, because `create` returns an object that already carries the type name of its schema
 * unchanged, without building the nested messages.
 */
export function activityView(
  school: School,
  { $typeName, ...activity }: FlexTimeActivity,
): FlexTimeActivity {
  // If the teacher isn't among the school's people, the undefined value below overrides the one
  // from the spread, so the answer names no teacher. An unknown type or a missing list has the
  // same effect.
  const teacher = school.people.get(activity.createdByPerson?.hash ?? '');
  const list = membershipLists(school).get(activity.teacherListId);
  const teachers = presentMembers(school, list);
  const type = ACTIVITY_TYPES.find(({ id }) => id === activity.type?.id);
  return create(FlexTimeActivitySchema, {
    ...activity,
    createdByPerson: teacher && {
      hash: teacher.hash,
      name: displayNameOf(teacher),
      firstName: teacher.firstName,
      lastName: teacher.lastName,
    },
    type: type && { id: type.id, name: type.name },
    bannerImage:
      activity.asset.case === 'bannerHash'
        ? bannerOf(school, activity.asset.value)?.image
        : undefined,
    teacherList: list && {
      listId: list.id,
      listName: list.name,
      listActive: list.active,
      listType: list.listType ?? '',
      memberCount: teachers.length,
      members: teachers.map(hash => {
        // This relies on `presentMembers` returning only hashes that are in `school.people`. Any
        // other hash would throw here.
        const { firstName, lastName } = school.people.get(hash)!;
        return { hash, firstName, lastName };
      }),
    },
  });
}

interface PeriodCounts {
  /**
   * Has an entry only for instances with at least one counted registration, so readers have to
   * fall back to zeros.
   */
  readonly byInstance: ReadonlyMap<
    number,
    { registered: number; absentees: number; checkinCount: number }
  >;
  /** The students who are registered and those who still could be. */
  readonly totalSpaces: number;
}

/**
 * Creates the messages of one answer. An activity or period that appears several times is converted
 * once. The figures contain the people for whom `isCounted` is true.
 */
export function flexViews(school: School, isCounted: (person: Person) => boolean = () => true) {
  const { activities, periods } = flexStore(school);
  const now = clock.now();
  // Archived students aren't expected in a period, but their existing registrations still count in
  // `countIn`, which tests only `isCounted`.
  const students = new Set(
    [...school.people.values()]
      .filter(person => isStudent(person) && !person.isArchived && isCounted(person))
      .map(({ hash }) => hash),
  );
  const activityViews = new Map<number, FlexTimeActivity>();
  const counts = new Map<number, PeriodCounts>();

  function activityOf(id: number): FlexTimeActivity {
    const view = activityViews.get(id) ?? activityView(school, activities.get(id)!);
    activityViews.set(id, view);
    return view;
  }

  // Counts a period on first use and keeps the result. With 100 expected students and 3
  // registrations, one of them by somebody who isn't expected, `totalSpaces` is 101 and the
  // registered figures add up to 3.
  function countIn(period: FlexTimePeriod) {
    const counted = counts.get(period.id);
    if (counted) return counted;
    const byInstance = new Map<
      number,
      { registered: number; absentees: number; checkinCount: number }
    >();
    // Expected are the students who are there at the start of this period, not those who are there
    // today.
    const expected = new Set([...students].filter(isThereOn(school, periodStart(period))));
    let totalSpaces = expected.size;
    for (const registration of registrationsIn(school, period.id).values()) {
      const { instanceId, personHash } = registration;
      if (!isCounted(school.people.get(personHash)!)) continue;
      // Past periods keep those who have left since, and staff can add somebody who joined later.
      if (!expected.has(personHash)) totalSpaces++;
      const count = byInstance.get(instanceId) ?? { registered: 0, absentees: 0, checkinCount: 0 };
      byInstance.set(instanceId, count);
      count.registered++;
      // A check-in rules out an absence, so `checkinCount` and `absentees` together never exceed
      // `registered`.
      if (registration.checkin) count.checkinCount++;
      else if (attendanceOf(registration, period, now)) count.absentees++;
    }
    const inPeriod = { byInstance, totalSpaces };
    counts.set(period.id, inPeriod);
    return inPeriod;
  }

  function periodView(id: number): FlexTimePeriod {
    const period = periods.get(id)!;
    // Overrides the stored `totalSpaces`, which is 0 for periods saved through the period calls.
    return { ...period, totalSpaces: countIn(period).totalSpaces };
  }

  /** Returns an instance as part of its period, without repeating the period. */
  function instanceInPeriod(instance: StoredInstance) {
    const period = periods.get(instance.periodId)!;
    const activity = activityOf(instance.activityId);
    return {
      ...instance,
      sorlaId: school.id,
      activity,
      spaces: activity.registrationLimit,
      ...(countIn(period).byInstance.get(instance.id) ?? {
        registered: 0,
        absentees: 0,
        checkinCount: 0,
      }),
    };
  }

  return {
    activityOf,
    periodView,
    instanceInPeriod,
    instanceView: (instance: StoredInstance) => ({
      ...instanceInPeriod(instance),
      period: periodView(instance.periodId),
    }),
    // The instances aren't compared with the id. Each one takes its counts from its own
    // `periodId`, so callers have to pass only instances of this period.
    periodWith(id: number, instances: readonly StoredInstance[]): FlexTimePeriod {
      const { $typeName, ...period } = periodView(id);
      return create(FlexTimePeriodSchema, {
        ...period,
        activityInstances: instances.map(instanceInPeriod),
      });
    },
  };
}

/** Returns the data on which the rights for an activity in a period depend. */
export function offerOf(school: School, { activityId, periodId }: StoredInstance) {
  const { activities, periods } = flexStore(school);
  return {
    activity: activityView(school, activities.get(activityId)!),
    period: periods.get(periodId)!,
  };
}
