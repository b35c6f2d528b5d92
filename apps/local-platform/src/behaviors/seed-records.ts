/*
 * Generates behaviors and consequences for a school that starts with data. It draws times first,
 * then creates the behaviors in order of time, then the consequences with whatever followed from
 * them, and adds those of the demo student last. All draws come from one random generator, so
 * adding, removing or moving a draw changes the records after it. Ids are positions in the arrays
 * plus one, which requires that records are appended and never removed here.
 */
import { addMinutes } from 'date-fns/addMinutes';
import { eachDayOfInterval } from 'date-fns/eachDayOfInterval';
import { isWeekend } from 'date-fns/isWeekend';
import { min } from 'date-fns/min';
import { startOfDay } from 'date-fns/startOfDay';
import { subDays } from 'date-fns/subDays';
import { OverdueActionType, requiresCompletion } from '#domain/behavior/consequence-rules.ts';
import type { ConsequenceType } from '#generated/pbis';
import { peopleAtStart } from '../people/people-at-start.ts';
import { runningClass } from '../schedules/sections.ts';
import type { School } from '../school.ts';
import { createRandom } from '../seed/create-random.ts';
import { startOfSchoolYear } from '#domain/date/school-year-of.ts';
import { TARDY_POLICY } from './automations.ts';
import { SeededType, behaviorTypes, consequenceTypes } from './behavior-types.ts';
import { consequencesOfDemoStudent } from './seed-demo-student.ts';
import { type StoredBehavior, type StoredConsequence, dueDateIn } from './stored-records.ts';

const MOST_BEHAVIORS = 3500;
const BEHAVIORS_PER_STUDENT = 20;
const BEHAVIORS_PER_CONSEQUENCE = 7;
const MINUTE = 60_000;

/**
 * Creates records for the school year so far, with every status and origin. Some are from today.
 */
export function seedRecords(school: School) {
  const { seededAt: now } = school;
  const random = createRandom(`${school.seededName} behaviors`);
  const present = peopleAtStart(school);
  const students = present.filter(({ role }) => role === 'STUDENT');
  const teachers = present.filter(({ role }) => role === 'TEACHER');
  const behaviors: StoredBehavior[] = [];
  const consequences: StoredConsequence[] = [];
  // Records need a teacher to pick as issuer. Missing students need no check, since the count
  // below is then 0.
  if (school.isNew || !teachers.length) return { behaviors, consequences };

  const today = startOfDay(now);
  // Goes back at least 14 days, even before the start of the school year. Otherwise there might be
  // no past weekday to pick in its first days.
  const start = min([startOfSchoolYear(now), subDays(today, 14)]);
  const days = eachDayOfInterval({ start, end: subDays(today, 1) }).filter(day => !isWeekend(day));
  // In milliseconds: the time since midnight, but at most 150 minutes, so that recent records
  // don't slip into yesterday. The 1 keeps the bound above 0 at midnight itself.
  const hoursSoFar = Math.min(now.getTime() - today.getTime(), 150 * MINUTE) + 1;
  // Every 60th time, beginning with the first, is from today, so 120 times include two such. The
  // others fall between 8:00 and 14:59 on a past weekday. Sorting makes ids ascend with time.
  const timesOf = (count: number) =>
    Array.from({ length: count }, (_, index) =>
      index % 60 === 0
        ? new Date(now.getTime() - random.below(hoursSoFar))
        : addMinutes(random.pick(days), 8 * 60 + random.below(7 * 60)),
    ).sort((a, b) => a.getTime() - b.getTime());
  // About one record in 40 counts as imported, and about one in six has a note.
  const record = (issuedAt: Date, typeId: number) => ({
    issuedAt,
    typeId,
    studentHash: random.pick(students).hash,
    issuedBy: random.pick(teachers).hash,
    imported: random.below(40) === 0,
    note: random.below(6) ? '' : random.pick(['Spoke after class.', 'Second time this week.']),
  });

  // 100 students get 2000 behaviors. From 175 students on, the limit of 3500 applies.
  const count = Math.min(MOST_BEHAVIORS, students.length * BEHAVIORS_PER_STUDENT);
  // Remembers the first class found for a student and reuses it for later behaviors, whatever
  // their time. As long as none is found, the search is repeated.
  const classes = new Map<string, StoredBehavior['currentClass']>();
  const common = behaviorTypes(school)
    .all()
    .filter(({ active, restriction }) => active && !restriction);
  for (const time of timesOf(count)) {
    const { id, points } = random.pick(common);
    const behavior = record(time, id);
    const { studentHash } = behavior;
    if (!classes.get(studentHash))
      classes.set(studentHash, runningClass(school, studentHash, time));
    behaviors.push({
      ...behavior,
      id: behaviors.length + 1,
      points,
      currentClass: classes.get(studentHash),
      listId: classes.get(studentHash)?.id,
    });
  }

  const types = consequenceTypes(school);
  // Calls itself for the consequence that follows from an overdue one. This ends because each is
  // issued when the previous one was due, so the dates move on until one isn't past due.
  function addConsequence(type: ConsequenceType, fields: Omit<StoredConsequence, 'id'>): void {
    const consequence: StoredConsequence = { ...fields, id: consequences.length + 1 };
    // Added before the follow-up is created, so that the follow-up gets the next id. The changes
    // below still reach the array, as it holds the same object.
    consequences.push(consequence);
    const { issuedAt, studentHash } = consequence;
    if (!requiresCompletion(type.typeId)) {
      consequence.completedAt = issuedAt;
      return;
    }
    const due = (consequence.completeBy = dueDateIn(2, issuedAt));
    // Between 12:00 and 15:19 on the due day, which is before the due time at the end of that day.
    const served = addMinutes(startOfDay(due), 12 * 60 + random.below(200));
    // About four in five consequences whose time has come are completed. A third of those have no
    // completer.
    if (served < now && random.below(5)) {
      consequence.completedAt = served;
      consequence.completedBy = random.below(3) ? random.pick(teachers).hash : undefined;
    } else if (due < now && type.overdueActionId) {
      consequence.overdueActionType = type.overdueActionType;
      // Only an escalation closes the overdue consequence. After another action it stays overdue
      // beside the new one.
      if (type.overdueActionType === OverdueActionType.ESCALATE) consequence.completedAt = due;
      const typeId = type.overdueActionId;
      // Issued at the due time and without an issuer: what was given on a Monday is due on
      // Wednesday, and its follow-up on Friday.
      const next = { typeId, studentHash, issuedAt: due, imported: false, note: '' };
      addConsequence(types.recorded(typeId), { ...next, source: consequence });
    }
  }

  const usual = types.all().filter(({ active, restriction }) => active && !restriction);
  const automation = { ...TARDY_POLICY, stepName: 'Third tardy' };
  // 3500 behaviors lead to 500 consequences, not counting those that follow from overdue ones.
  for (const time of timesOf(Math.floor(count / BEHAVIORS_PER_CONSEQUENCE))) {
    const type = random.pick(usual);
    // About half of the lunch consequences come from the automation. They override the random
    // issuer and import flag, so the spread has to come after the record.
    const isAutomatic = type.id === SeededType.LUNCH && random.below(2) === 0;
    addConsequence(type, {
      ...record(time, type.id),
      ...(isAutomatic && { automation, issuedBy: undefined, imported: false }),
    });
  }
  // The argument is evaluated before anything is pushed, so the first id is the next free one.
  consequences.push(...consequencesOfDemoStudent(school, consequences.length + 1));
  return { behaviors, consequences };
}
