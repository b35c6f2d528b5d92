import { schoolEvent } from './school-event.ts';

interface TakenBack {
  /** Identify the records, as in "checkin:17". A whole grade may be archived at once. */
  readonly sources: ReadonlySet<string>;
  /** Set if a record was corrected: what it comes with now. */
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
 * Emitted when records were deleted, or one was corrected to something else. Topics then take back
 * what they have done because of them. The records' own topic takes care of their points, because those
 * of a corrected record are replaced.
 */
export const takenBack = schoolEvent<TakenBack>();
