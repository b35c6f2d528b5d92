import type { CheckinReasonType } from '#domain/checkin';
import type { RestrictionCode } from '#domain/restriction';
import type { CheckinReason } from '#generated/checkin';
import type { Person, School } from '../school.ts';
import type { StoredCheckin } from './checkins.ts';

export interface Attempt {
  readonly reason: CheckinReason;
  readonly person: Person;
  /** A member of staff, a kiosk, or the person themselves. */
  readonly by: Person;
  readonly note?: string;
  readonly isTardy?: boolean;
  /** Overrides the restriction and the "No Access" list. */
  readonly force?: boolean;
  /** Overrides the limit of one check-in a day. */
  readonly bypassMultiCheck?: boolean;
}

/** What a topic that has reasons of its own adds to their check-ins. */
interface ReasonRules {
  readonly refusalsOf: (school: School, attempt: Attempt) => RestrictionCode[];
  readonly checkedIn: (school: School, record: StoredCheckin, attempt: Attempt) => void;
  /** The reason that counts now for something whose QR code was scanned. */
  readonly scannedReasonId?: (school: School, scannedId: number) => number | undefined;
}

const rules = new Map<string, ReasonRules>();

/** Call this at the top level of the topic's file. */
export function defineReasonRules(
  type: keyof typeof CheckinReasonType,
  ofReason: ReasonRules,
): void {
  rules.set(type, ofReason);
}

export const rulesOf = ({
  checkinReasonType,
}: Pick<CheckinReason, 'checkinReasonType'>): ReasonRules | undefined =>
  rules.get(checkinReasonType);
