import type { Person, School } from '../school.ts';

/** Finds people by their e-mail address in the region, or by their ID number in the school. */
export interface Directory {
  readonly findByEmail: (email: string) => Person | undefined;
  readonly findById: (studentId: string) => Person | undefined;
  /** Adds a new or changed person, for callers that continue to use the directory. */
  readonly note: (person: Person) => void;
}

/** Archived people are left out: somebody who returns to the school gets a new record. */
export function directoryOf({ region, people }: School): Directory {
  const byEmail = new Map<string, Person>();
  const byId = new Map<string, Person>();
  for (const school of region.schools) {
    for (const one of school.people.values()) if (!one.isArchived) byEmail.set(one.email, one);
  }
  for (const one of people.values()) if (!one.isArchived) byId.set(one.studentId, one);

  /** An entry is out of date if its person has got another address or number. */
  const find = (index: Map<string, Person>, field: 'email' | 'studentId', value: string) => {
    const noted = value ? index.get(value) : undefined;
    const person = noted && (people.get(noted.hash) ?? noted);
    return person?.[field] === value ? person : undefined;
  };
  return {
    findByEmail: email => find(byEmail, 'email', email.trim().toLowerCase()),
    findById: studentId => find(byId, 'studentId', studentId),
    note(person) {
      byEmail.set(person.email, person);
      byId.set(person.studentId, person);
    },
  };
}
