import { create } from '@bufbuild/protobuf';
import { toDate } from '#domain/date/proto-date-converters.ts';
import { ScheduleItemType } from '#domain/schedule/schedule-item.ts';
import type { Period } from '#generated/period';
import { type StudentSection, StudentSectionSchema } from '#generated/student_schedule';
import { clock } from '../clock.ts';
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
  const time = at.toTimeString().slice(0, 5);
  return sectionsOn(school, personHash, at).find(
    ({ startTime, endTime }) => startTime <= time && time < endTime,
  );
}

/**
 * Returns the class to which passes and records at this time belong. Outside a person's classes,
 * that of the third period stands in.
 */
export function currentClass(
  school: School,
  personHash: string,
  at = clock.now(),
): StudentSection | undefined {
  const regular = timetable(school).periods.filter(one => one.shortCode === FALLBACK_PERIOD);
  return (
    runningClass(school, personHash, at) ??
    sectionsOn(school, personHash, at).find(({ period }) => period === FALLBACK_PERIOD) ??
    sectionsIn(school, personHash, at, regular)[0]
  );
}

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
            .filter(hash => isThereOn(school, hash, date))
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
