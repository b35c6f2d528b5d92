/*
 * Archives a person by storing a changed copy, leaving the given object untouched.
 */
import type { Person, School } from '../school.ts';
import { storePerson } from './people-events.ts';

export const archivePerson = (school: School, person: Person): void =>
  storePerson(school, { ...person, isArchived: true });
