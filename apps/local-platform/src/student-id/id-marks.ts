import { type Person, type School, schoolData } from '../school.ts';

/** The marks that the office sets on an ID. */
interface IdMarks {
  readonly active: boolean;
  readonly tempPhoto: boolean;
  readonly printId: boolean;
}

const UNMARKED: IdMarks = { active: true, tempPhoto: false, printId: false };
/** The demo accounts are among the first people of a school, whose IDs have no marks. */
const FIRST_MARKED = 40;

const idMarks = schoolData(({ isNew, people }) => {
  const marks = new Map<string, IdMarks>();
  if (isNew) return marks;
  const students = [...people.values()].slice(FIRST_MARKED).filter(({ studentId }) => studentId);
  for (const [index, { hash, photoFilename }] of students.entries()) {
    marks.set(hash, {
      active: index % 61 !== 7,
      tempPhoto: !!photoFilename && index % 29 === 3,
      printId: index % 37 === 5,
    });
  }
  return marks;
});

export const marksOf = (school: School, { hash }: Person): IdMarks =>
  idMarks(school).get(hash) ?? UNMARKED;

export function changeMarks(school: School, person: Person, changes: Partial<IdMarks>): void {
  idMarks(school).set(person.hash, { ...marksOf(school, person), ...changes });
}
