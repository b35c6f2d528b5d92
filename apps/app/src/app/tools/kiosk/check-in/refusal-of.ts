/*
 * Turns a failed check-in into a refusal with one line per error, preferring the title known for
 * its code to the message that came with it.
 */
import type { CheckinResult } from '#app/school/checkin/checkin-service.ts';
import { RESTRICTION_ERROR_MESSAGES } from '#domain/restriction/restriction-error.ts';
import type { KioskOutcome, KioskPerson } from '../flow/kiosk-flow-config.ts';
import { KioskCheckInMessages as Messages } from './kiosk-check-in-messages.ts';

export const refusalOf = (
  { displayName }: KioskPerson,
  { errors }: CheckinResult,
): KioskOutcome => ({
  heading: Messages.DENIED(displayName),
  refusals: errors.map(({ code, message }) => RESTRICTION_ERROR_MESSAGES[code]?.title ?? message),
});
