import { idNumberFinder, withoutZeros } from '#domain/student-id/id-number-finder.ts';
import type { Person, School } from '../school.ts';

/** Finds people by their e-mail address in the region, or by their ID number in the school. */
export interface Directory {
  readonly findByEmail: (email: string) => Person | undefined;
  readonly findById: (studentId: string) => Person | undefined;
  /** Finds people by an ID number from a file, as `idNumberFinder` does. */
  readonly findByNumber: (studentId: string) => readonly Person[];
  /** Adds a new or changed person, for callers that continue to use the directory. */
  readonly note: (person: Person) => void;
}

/** Archived people are left out: somebody who returns to the school gets a new record. */
export function directoryOf({ region, people }: School): Directory {
  const byEmail = new Map<string, Person>();
  const byId = new Map<string, Person>();
  const byNumber = new Map<string, Set<string>>();
  for (const school of region.schools) {
    for (const one of school.people.values()) if (!one.isArchived) byEmail.set(one.email, one);
  }
  for (const one of people.values()) {
    if (!one.isArchived) byId.set(one.studentId, one);
    noteNumber(one);
  }

  function noteNumber({ studentId, hash }: Person): void {
    if (!studentId) return;
    const number = withoutZeros(studentId);
    byNumber.set(number, (byNumber.get(number) ?? new Set()).add(hash));
  }

  /** An entry is out of date if its person has got another address or number. */
  const find = (index: Map<string, Person>, field: 'email' | 'studentId', value: string) => {
    const noted = value ? index.get(value) : undefined;
    const person = noted && (people.get(noted.hash) ?? noted);
    return person?.[field] === value ? person : undefined;
  };
  return {
    findByEmail: email => find(byEmail, 'email', email.trim().toLowerCase()),
    findById: studentId => find(byId, 'studentId', studentId),
    findByNumber(studentId) {
      const similar = [...(byNumber.get(withoutZeros(studentId)) ?? [])];
      return idNumberFinder(similar.flatMap(hash => people.get(hash) ?? []))(studentId);
    },
    note(person) {
      byEmail.set(person.email, person);
      byId.set(person.studentId, person);
      noteNumber(person);
    },
  };
}
