import { schoolEvent } from './school-event.ts';

/**
 * Emitted with the source of a record, such as "checkin:17", when it was deleted or corrected to
 * something else. Topics then take back what they have done because of it. The record's own topic
 * takes care of its points, because those of a corrected record are replaced.
 */
export const takenBack = schoolEvent<string>();
