import type { Person, School } from '../school.ts';
import { kioskHashOf } from '../session/kiosk-account-of.ts';
import { storePerson } from './people-events.ts';

/** Archives a person and their kiosk account, which could otherwise still check students in. */
export function archivePerson(school: School, person: Person): void {
  for (const hash of [person.hash, kioskHashOf(school, person)]) {
    const account = school.people.get(hash);
    if (account) storePerson(school, { ...account, isArchived: true });
  }
}
