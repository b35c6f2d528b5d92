import { schoolEvent } from '../school-event.ts';
import type { Person } from '../school.ts';

/** A person was removed from the school for good. Archiving does not emit this. */
export const personDeleted = schoolEvent<Person>();
