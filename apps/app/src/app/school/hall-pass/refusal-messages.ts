import {
  HallPassErrorType,
  hallPassErrorLabel,
  isHallPassErrorLabel,
} from '#domain/hall-pass/hall-pass-error-type.ts';
import { callErrorOf, joinSentences } from '#ui/failure/failure-reason.ts';
import { formatCount } from '#ui/text/format-count.ts';

/** The people who were refused for the same reason. */
interface Refused {
  readonly names: string;
  readonly count: number;
  readonly maxPasses: number;
  readonly startsLater: boolean;
}

type RefusalText = (refused: Refused) => readonly [heading: string, message: string];

const are = (count: number) => (count > 1 ? 'are' : 'is');

export const REFUSAL_TEXTS: Record<keyof typeof HallPassErrorType, RefusalText> = {
  MAX_PASSES: ({ names }) => [
    'MAX PASSES EXCEEDED FOR TODAY',
    `${names}\nwould exceed the maximum number of passes for the day.`,
  ],
  NO_PARTY: ({ names, count }) => [
    'NO-PARTY GROUP',
    `${names} ${are(count)} in an active No-Party Group. Try again in a few minutes`,
  ],
  NO_PASS: ({ names, count }) => ['NO-PASS LIST', `${names} ${are(count)} on the No-Pass List`],
  MAX_ACTIVE_PASSES: ({ names, count }) => [
    'MAX ACTIVE PASSES EXCEEDED',
    `Can't create passes for: ${names}. This will exceed your active hall pass limit by ${formatCount(count)}.`,
  ],
  MAX_HALL_PASS_TYPE_PASSES: ({ names, count }) => [
    'MAX ACTIVE PASSES FOR TYPE EXCEEDED',
    `Can't create passes for: ${names}. This will exceed your active hall pass type limit by ${formatCount(count)}.`,
  ],
  NOT_IN_HALL_PASS_TYPE_LIST: ({ names, count }) => [
    'HALL PASS IS RESTRICTED TO SPECIFIC PEOPLE',
    `${names} ${are(count)} not approved to receive this hall pass type.`,
  ],
  BLACK_OUT_WINDOW: ({ count, startsLater }) => [
    'BLACKOUT WINDOW ACTIVE',
    `${count > 1 ? 'Students cannot be issued hall passes' : 'Student cannot be issued a hall pass'} because a Blackout Window ${startsLater ? 'will be' : 'is currently'} active`,
  ],
  NOT_PAST_MIN_WAIT_PERIOD: ({ names }) => [
    'Wait time between passes',
    `The wait between hall passes is not over for ${names}`,
  ],
  HALL_PASS_ACTIVE: () => [
    'Hall pass cannot be assigned',
    'This student already has an active pass open',
  ],
  MAX_TYPE_PASSES: ({ names, maxPasses }) => [
    'Hall pass daily limit reached',
    `${names} has reached the daily limit of\n${maxPasses} for this hall pass`,
  ],
  HALL_PASS_NOT_ENABLED: () => [
    'Hall Passes are currently disabled',
    'To assign a new pass, hall passes need to be enabled first in the Hall Pass settings',
  ],
  NOT_AVAILABLE_IN_KIOSK: () => [
    'Not available in Kiosk',
    'This hall pass is not available for kiosk use',
  ],
  HALL_PASS_TYPE_NOT_ACTIVE: () => [
    'This hall pass is disabled',
    'To use this pass, it must be enabled first in the Hall Pass Manager',
  ],
  GONE: ({ names, count }) => [
    'No longer here',
    `${names} ${count > 1 ? 'have' : 'has'} left the school.`,
  ],
};

export const RefusalMessages = {
  OVERRIDE: 'Assign Pass',
  CLOSE: 'Close',
  ALL_NAMES: (count: number) => `All ${formatCount(count)} names`,
  /** For people whose record was deleted. */
  NO_NAME: 'Somebody',
  STUDENT_DENIED: 'Hall pass request denied',
  /** The backend has one code for an active pass and for an open request. */
  ACTIVE_OR_REQUESTED:
    "You already have a hall pass. If it hasn't been approved yet, you find the request in your notifications.",
  UNKNOWN_REASON: (code: number) => `(CODE: ${code})`,
  SYSTEM_ERROR_HEADING: 'System Error',
  SYSTEM_ERROR: 'An error occurred while creating hall passes. Please try again later.',
} as const;

/** The reason as the refused student reads it. */
export const reasonForStudent = (error: HallPassErrorType): string =>
  error === HallPassErrorType.HALL_PASS_ACTIVE
    ? RefusalMessages.ACTIVE_OR_REQUESTED
    : hallPassErrorLabel(error) || RefusalMessages.UNKNOWN_REASON(error);

/**
 * Returns what failed, with the rule by which the backend refused to let the student out. Returns
 * `otherwise` if no rule did.
 */
export function withRefusal(failed: string, error: unknown, otherwise = failed): string {
  const reason = callErrorOf(error)?.message ?? '';
  return isHallPassErrorLabel(reason) ? joinSentences(failed, reason) : otherwise;
}
