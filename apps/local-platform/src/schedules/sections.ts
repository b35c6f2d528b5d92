import { create } from '@bufbuild/protobuf';
import { toDate } from '#domain/date/proto-date-converters.ts';
import { ScheduleItemType } from '#domain/schedule/schedule-item.ts';
import type { Period } from '#generated/period';
import { type StudentSection, StudentSectionSchema } from '#generated/student_schedule';
import { clock } from '../clock.ts';
import { runningActivity } from '../flex-time/running-activity.ts';
import { type SchoolClass, classes } from '../my-class/classes.ts';
import { isThereOn } from '../people/people-at-start.ts';
import type { School } from '../school.ts';
import { periodsOn, termOn, timetable } from './timetable.ts';

const FALLBACK_PERIOD = '3';

/** Returns the classes that a person attends or teaches on a date, sorted by time. */
export function sectionsOn(school: School, personHash: string, date: Date): StudentSection[] {
  return sectionsIn(school, personHash, date, periodsOn(school, date));
}

/** Returns the class that a person attends or teaches at this time. */
export function runningClass(
  school: School,
  personHash: string,
  at = clock.now(),
): StudentSection | undefined {
  const time = timeOfDay(at);
  return sectionsOn(school, personHash, at).find(
    ({ startTime, endTime }) => startTime <= time && time < endTime,
  );
}

/**
 * Returns where a person is expected at this time, so that staff look for them there: in a FlexTime
 * activity or a class. When there is no school, the class of the third period stands in.
 */
export function currentClass(
  school: School,
  personHash: string,
  at = clock.now(),
): StudentSection | undefined {
  const expected = runningActivity(school, personHash, at) ?? runningClass(school, personHash, at);
  if (expected || isSchoolTime(school, at)) return expected;
  const regular = timetable(school).periods.filter(one => one.shortCode === FALLBACK_PERIOD);
  return (
    sectionsOn(school, personHash, at).find(({ period }) => period === FALLBACK_PERIOD) ??
    sectionsIn(school, personHash, at, regular)[0]
  );
}

/** Includes lunch and the breaks. */
function isSchoolTime(school: School, at: Date): boolean {
  const [time, periods] = [timeOfDay(at), periodsOn(school, at)];
  return (
    periods.some(({ startTime }) => startTime <= time) &&
    periods.some(({ endTime }) => time < endTime)
  );
}

const timeOfDay = (date: Date) => date.toTimeString().slice(0, 5);

function sectionsIn(school: School, personHash: string, date: Date, periods: readonly Period[]) {
  const term = termOn(school, date);
  const own = classes(school).filter(
    one => teachersOf(one).includes(personHash) || one.studentHashes.includes(personHash),
  );
  return periods.flatMap(({ shortCode, startTime, endTime }) =>
    own
      .filter(({ period }) => period === shortCode)
      .map(one =>
        create(StudentSectionSchema, {
          id: one.id,
          name: one.name,
          location: one.location,
          sectionId: `class-${one.id}`,
          teachers: teachersOf(one)
            .filter(isThereOn(school, date))
            .flatMap(hash => {
              const teacher = school.people.get(hash);
              return teacher ? `${teacher.firstName} ${teacher.lastName}` : [];
            }),
          period: shortCode,
          periodId: shortCode,
          term: term?.title ?? '',
          termId: term?.sourcedId ?? '',
          date: toDate(date),
          startTime,
          endTime,
          type: ScheduleItemType.BELL,
        }),
      ),
  );
}

const teachersOf = ({ teacherHash, coTeacherHash }: SchoolClass) =>
  coTeacherHash ? [teacherHash, coTeacherHash] : [teacherHash];
