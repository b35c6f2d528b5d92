import { schoolEvent } from '../school-event.ts';
import type { Person } from '../school.ts';

/** Emitted when a person was deleted permanently, but not when they were archived. */
export const personDeleted = schoolEvent<Person>();
