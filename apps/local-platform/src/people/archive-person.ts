import type { Person, School } from '../school.ts';
import { closeKiosk } from '../session/kiosk-account-of.ts';
import { storePerson } from './people-events.ts';

/** Archives a person and their kiosk account. */
export function archivePerson(school: School, person: Person): void {
  storePerson(school, { ...person, isArchived: true });
  closeKiosk(school, person);
}
