import { schoolEvent } from './school-event.ts';

interface TakenBack {
  /** Identifies the record, as in "checkin:17". */
  readonly source: string;
  /**
   * The type of behavior that the corrected record causes as well. It stays, because its student and
   * the parents have been notified.
   */
  readonly keptBehaviorType?: number;
}

/**
 * Emitted when a record was deleted or corrected to something else. Topics then take back what they
 * have done because of it. The record's own topic takes care of its points, because those of a
 * corrected record are replaced.
 */
export const takenBack = schoolEvent<TakenBack>();
