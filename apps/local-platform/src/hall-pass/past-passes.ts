/*
 * Invents the hall passes of past school days from the classes, people and pass types of a school.
 * For each day it draws a number of passes, and for each pass a period, a lesson in it, a type, a
 * student and a start time. `outcome` then decides whether the pass was refused, denied,
 * overridden, on time or late, and its fields are laid over the basic ones. All draws come from
 * one seeded generator, so their order matters.
 */
import { create } from '@bufbuild/protobuf';
import { addSeconds } from 'date-fns/addSeconds';
import { toDateTime } from '#domain/date/proto-date-converters.ts';
import { HallPassErrorType, hallPassErrorLabel } from '#domain/hall-pass/hall-pass-error-type.ts';
import { HallPassStatus } from '#domain/hall-pass/hall-pass-status.ts';
import { DateTimeSchema } from '#generated/common';
import { type HallPass, HallPassSchema, type HallPassType } from '#generated/hall_pass';
import { StudentSectionSchema } from '#generated/student_schedule';
import { groupBy } from '../lists/group-by.ts';
import { membershipLists } from '../membership-list/membership-lists.ts';
import { classes } from '../my-class/classes.ts';
import { personView } from '../people/person-view.ts';
import { schoolData } from '../school.ts';
import { type Random, createRandom } from '../seed/create-random.ts';
import { pastSchoolDays } from '../seed/past-school-days.ts';
import { type StoredPass, hallPasses } from './hall-passes.ts';

/** Large enough to avoid the IDs of passes that are created while the platform runs. */
const FIRST_ID = 1_000_000;
const STUDENTS_PER_DAILY_PASS = 8.5;
const { MAX_PASSES, NO_PARTY, NO_PASS, NOT_PAST_MIN_WAIT_PERIOD } = HallPassErrorType;
const REFUSALS = [MAX_PASSES, NO_PARTY, NO_PASS, NOT_PAST_MIN_WAIT_PERIOD];

/** The passes of past school days. Only reports and statistics need them. */
export const pastPasses = schoolData((school): StoredPass[] => {
  // Adding, removing or reordering a draw shifts all later ones and so changes the passes that
  // follow.
  const random = createRandom(`${school.seededName} past passes`);
  const types = hallPasses(school).types.filter(({ active }) => active);
  // One view per person, shared by all passes that name them.
  const views = new Map([...school.people].map(([hash, person]) => [hash, personView(person)]));
  // The classes still name people who were deleted since.
  const lessons = classes(school)
    .map(lesson => ({
      ...lesson,
      studentHashes: lesson.studentHashes.filter(hash => views.has(hash)),
      section: create(StudentSectionSchema, lesson),
    }))
    .filter(({ teacherHash, studentHashes }) => views.has(teacherHash) && studentHashes.length);
  const lessonsByPeriod = groupBy(lessons, ({ period }) => period);
  const students = new Set(lessons.flatMap(({ studentHashes }) => studentHashes));
  const noPartyGroup = [...membershipLists(school).values()].find(
    ({ listType }) => listType === 'NO_PARTY',
  );
  // Supplies the default fields of each pass through the spread below, so that `create` runs only
  // once.
  const blank = create(HallPassSchema);

  const passes: StoredPass[] = [];
  for (const day of pastSchoolDays(school)) {
    const periods = day.periods.filter(({ period }) => lessonsByPeriod.has(period.shortCode));
    if (!periods.length || !types.length) break;
    // Varies by 20 percent either way. With 850 students the base is 100, which gives 80 to 120
    // passes. A fraction adds one more pass, since the loop runs while `made` is below it.
    const count = ((students.size / STUDENTS_PER_DAILY_PASS) * (80 + random.below(41))) / 100;
    for (let made = 0; made < count; made++) {
      const { period, start, end } = random.pick(periods);
      const lesson = random.pick(lessonsByPeriod.get(period.shortCode)!);
      const type = pickFavouringFirst(random, types);
      // Always inside the period, though the pass itself may last beyond its end.
      const time = addSeconds(start, random.below((+end - +start) / 1000));
      const pass = {
        ...blank,
        id: FIRST_ID + passes.length,
        typeId: type.id,
        recipientPersonView: views.get(pickFavouringFirst(random, lesson.studentHashes))!,
        authorPersonView: views.get(lesson.teacherHash)!,
        studentCreated: random.below(3) === 0,
        startDateTime: toMessage(time, 0),
        expiredDateTime: toMessage(time, type.defaultHallPassTime * 60),
        currentClasses: [lesson.section],
        listId: lesson.id,
      };
      // The outcome comes last because it may replace `studentCreated`.
      passes.push({ ...pass, ...outcome(random, pass, type, time, noPartyGroup?.id ?? 0) });
    }
  }
  return passes;
});

/** Of 100 passes, 3 are refused by a rule, 2 are denied, 2 override a rule and 10 are late. */
function outcome(
  random: Random,
  pass: HallPass,
  type: HallPassType,
  start: Date,
  noPartyGroupId: number,
): Partial<StoredPass> {
  const chance = random.below(100);
  const deniedTime = toMessage(start, 20);
  if (chance < 3) {
    const error = random.pick(REFUSALS);
    return {
      deniedTime,
      status: HallPassStatus.RESTRICTED,
      deniedByError: error,
      deniedByReason: hallPassErrorLabel(error),
      ...(error === NO_PARTY && { deniedByNoParty: noPartyGroupId }),
    };
  }
  if (chance < 5) {
    const { personHash: deniedByHash, displayName: deniedByPerson } = pass.authorPersonView!;
    // Only a request can be denied, so the pass counts as made by the student. The teacher of the
    // lesson is the one who denies it.
    return { deniedTime, studentCreated: true, deniedByPerson, deniedByHash };
  }
  // Percent of the type's default time: 35 to 99 for a punctual return, 105 to 174 for a late one.
  // Minutes times 0.6 times percent gives seconds: 10 minutes at 50 percent are 300.
  const percentUsed = chance < 90 ? 35 + random.below(65) : 105 + random.below(70);
  return {
    approvalDate: pass.startDateTime,
    approvedByPersonView: pass.authorPersonView,
    endedTime: toMessage(start, Math.round(type.defaultHallPassTime * 0.6 * percentUsed)),
    ...(chance < 7 && { status: HallPassStatus.OVERRIDDEN, studentCreated: false }),
  };
}

/**
 * The smaller of two draws makes early entries likelier: of four, the first comes up in 7 of 16
 * cases and the last in 1. The list must not be empty.
 */
const pickFavouringFirst = <T>(random: Random, list: readonly T[]): T =>
  list[Math.min(random.below(list.length), random.below(list.length))]!;

// `create` would be too slow for tens of thousands of these messages.
const toMessage = (start: Date, seconds: number) => ({
  $typeName: DateTimeSchema.typeName,
  ...toDateTime(new Date(start.getTime() + seconds * 1000)),
});
