import type { ValueOf } from '../type/value-of.ts';

/** Why the backend refuses a hall pass. */
export const HallPassErrorType = {
  MAX_PASSES: 1,
  NO_PARTY: 2,
  NO_PASS: 3,
  MAX_ACTIVE_PASSES: 4,
  MAX_HALL_PASS_TYPE_PASSES: 5,
  NOT_IN_HALL_PASS_TYPE_LIST: 6,
  BLACK_OUT_WINDOW: 7,
  NOT_PAST_MIN_WAIT_PERIOD: 8,
  HALL_PASS_ACTIVE: 9,
  MAX_TYPE_PASSES: 10,
  HALL_PASS_NOT_ENABLED: 11,
  NOT_AVAILABLE_IN_KIOSK: 12,
  HALL_PASS_TYPE_NOT_ACTIVE: 13,
  /**
   * The student has left the school. Nothing is stored about it. This isn't part of the agreed
   * contract, so a backend may never send it.
   */
  GONE: 14,
} as const;
export type HallPassErrorType = ValueOf<typeof HallPassErrorType>;

const HallPassErrorLabel = {
  MAX_PASSES: 'Max daily total passes',
  NO_PARTY: 'No party group',
  NO_PASS: 'No pass group',
  MAX_ACTIVE_PASSES: 'Max active passes',
  MAX_HALL_PASS_TYPE_PASSES: 'Max simultaneous pass type',
  NOT_IN_HALL_PASS_TYPE_LIST: 'Student list restriction',
  BLACK_OUT_WINDOW: 'Blackout',
  NOT_PAST_MIN_WAIT_PERIOD: 'Wait time between passes',
  HALL_PASS_ACTIVE: 'Active hall pass',
  MAX_TYPE_PASSES: 'Max daily student pass type limit',
  HALL_PASS_NOT_ENABLED: 'Hall passes disabled',
  NOT_AVAILABLE_IN_KIOSK: 'Hall pass not available in kiosk',
  HALL_PASS_TYPE_NOT_ACTIVE: 'Hall pass disabled',
  GONE: 'No longer here',
  USER: 'User',
} as const;

/** The short text of a refusal as a message carries it. */
export function hallPassErrorLabel(error: number): string {
  const reason = Object.entries(HallPassErrorType).find(([, number]) => number === error);
  if (reason) return HallPassErrorLabel[reason[0] as keyof typeof HallPassErrorType];
  console.error('Error: Hall Pass Error Type not recognized');
  return '';
}

/** Whether a text of the backend names the rule that refused a pass. */
export const isHallPassErrorLabel = (text: string): boolean =>
  Object.values<string>(HallPassErrorLabel).includes(text);
