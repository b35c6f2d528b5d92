import { groupBy } from '../lists/group-by.ts';
import { peopleAtStart } from '../people/people-at-start.ts';
import { type Person, schoolData } from '../school.ts';
import { FIRST_SEEDED_LIST_ID } from '../user-lists/list-ids.ts';

/** A group of students in one subject. It takes place every day in the same period. */
export interface SchoolClass {
  /** The ID of the class, and of its user list. */
  readonly id: number;
  readonly name: string;
  readonly grade: string;
  /** The short code of the period. */
  readonly period: string;
  readonly location: string;
  readonly teacherHash: string;
  readonly coTeacherHash?: string;
  readonly studentHashes: readonly string[];
}

/**
 * The subjects, each with its room for the lowest grade. The room of the next grade is two doors
 * further.
 */
const SUBJECTS = [
  ['English', 116],
  ['Art', 'Studio'],
  ['Math', 203],
  ['Science', 110],
  ['History', 206],
  ['Spanish', 103],
  ['PE', 'Gym'],
] as const;
const GROUP_SIZE = 30;
/** Schools with fewer people have fewer than seven groups. */
const SMALL_SCHOOL = 200;

/** The third-period subjects of the people whom demonstrations use. */
const THIRD_PERIOD: Readonly<Record<string, (typeof SUBJECTS)[number][0]>> = {
  'amara-okonkwo': 'English',
  'ivo-petrov': 'Art',
  'jonas-kowalczyk': 'Math',
  'kofi-mensah': 'Art',
  'leila-haddad': 'History',
  'lucia-ferreira': 'Science',
  'mateo-vargas': 'PE',
  'mei-tanaka': 'Science',
  'noor-al-sayed': 'Spanish',
  'sam-bellweather': 'Math',
  'theo-lindqvist': 'English',
  'zuri-kamau': 'History',
};

/** All classes of the school. */
export const classes = schoolData(school => {
  if (school.isNew) return [];
  const members = peopleAtStart(school);
  // Each school of a district has its own classes.
  const found = [...groupBy(members, ({ parentGroup }) => parentGroup?.[0]).values()]
    .flatMap(classesOf)
    .map((one, index) => ({ id: FIRST_SEEDED_LIST_ID.class + index, ...one }));
  return addIrregularities(found, members.filter(isTeacher));
});

const isTeacher = ({ role }: Person) => role === 'TEACHER';

function classesOf(members: readonly Person[]): Omit<SchoolClass, 'id'>[] {
  const teachers = members.filter(isTeacher);
  const grades = [...new Set(members.map(({ grade }) => grade))].filter(Boolean).sort(byNumber);
  const found: Omit<SchoolClass, 'id'>[] = [];
  // The first teacher has the seventh group in the first period, which is its homeroom. Small
  // schools start with that group, so that the teacher has a homeroom there too.
  let group = members.length < SMALL_SCHOOL ? SUBJECTS.length - 1 : 0;

  for (const [gradeIndex, grade] of grades.entries()) {
    const groups = divide(
      members.filter(person => person.grade === grade),
      group,
    );
    for (const [index, studentHashes] of groups.entries()) {
      for (const period of [1, 2, 3, 4, 5, 6, 7]) {
        const subjectIndex = subjectOf(group, period);
        const [subject, room] = SUBJECTS[subjectIndex]!;
        const ofSubject = teachers.filter((_, at) => at % SUBJECTS.length === subjectIndex);
        const teacher =
          ofSubject[(Math.floor(group / SUBJECTS.length) + period - 1) % ofSubject.length];
        // In a district, a student may have left their school, or the only teacher of a subject.
        if (!teacher) continue;
        // A grade's second group in the same subject uses the other wing of the building.
        const door = 2 * gradeIndex + (index < SUBJECTS.length ? 0 : 30);
        found.push({
          name: `${subject} ${grade}`,
          grade,
          period: String(period),
          location: typeof room === 'number' ? String(room + door) : room,
          teacherHash: teacher.hash,
          studentHashes,
        });
      }
      group++;
    }
  }
  return found;
}

/**
 * Imitates errors in real timetables: one student has a class with two teachers and a class
 * without a room.
 */
function addIrregularities(
  all: readonly SchoolClass[],
  teachers: readonly Person[],
): SchoolClass[] {
  const isFree = ({ hash }: Person, period: string) =>
    !all.some(one => one.period === period && one.teacherHash === hash);
  return all.map(one => {
    if (!one.studentHashes.includes('theo-lindqvist')) return one;
    if (one.name.startsWith('PE')) return { ...one, location: '' };
    const coTeacher =
      one.name.startsWith('Math') && teachers.findLast(teacher => isFree(teacher, one.period));
    return coTeacher ? { ...one, coTeacherHash: coTeacher.hash } : one;
  });
}

const byNumber = (a: string, b: string) => Number(a) - Number(b);

/**
 * Each group has every subject once a day, and adjacent groups have different subjects at the same
 * time.
 */
const subjectOf = (group: number, period: number) => (group + period) % SUBJECTS.length;

/**
 * Divides the students of a grade into groups. `first` is the number of the first group, counted
 * through the whole school.
 */
function divide(students: readonly Person[], first: number): string[][] {
  const groups = Array.from(
    { length: Math.ceil(students.length / GROUP_SIZE) },
    (): string[] => [],
  );
  for (const [index, { hash }] of students.entries()) {
    const group = groups.findIndex(
      (_, at) => SUBJECTS[subjectOf(first + at, 3)]![0] === THIRD_PERIOD[hash],
    );
    groups[group < 0 ? index % groups.length : group]!.push(hash);
  }
  return groups;
}
