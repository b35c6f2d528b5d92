import { schoolEvent } from './school-event.ts';

interface TakenBack {
  /** Identifies the record, as in "checkin:17". */
  readonly source: string;
  /** Set if the record was corrected: what it comes with now. */
  readonly correction?: Correction | undefined;
}

export interface Correction {
  /** The corrected record, to which the hall passes that stay belong from now on. */
  readonly source: string;
  /** Such a behavior stays, because its student and the parents have been notified. */
  readonly behaviorType?: number;
  /** A student who is out with such a pass stays out. */
  readonly passType?: number | undefined;
}

/**
 * Emitted when a record was deleted or corrected to something else. Topics then take back what they
 * have done because of it. The record's own topic takes care of its points, because those of a
 * corrected record are replaced.
 */
export const takenBack = schoolEvent<TakenBack>();
