/*
 * Connects check-ins with the people selector: one function builds the texts and dialog settings
 * of a page, the other turns a check-in result into people done and people refused. The selector
 * form and CheckinService use both, so the two ways to check in word and judge refusals alike. A
 * refusal counts as overridable unless its code is in FINAL, so a new code that must be final has
 * to be added there.
 */
import type { PeopleSelectorPage } from '#app/shared/people-selector/people-selector-form.ts';
import {
  RESTRICTION_ERROR_MESSAGES,
  type RestrictionCode,
  type RestrictionErrorRecord,
} from '#domain/restriction/restriction-error.ts';
import { SystemAlertCloseTimeout } from '#ui/alert-modal/system-alert-modal-data.ts';
import { CheckinMessages } from './checkin-messages.ts';

/** Refusals that can't be overridden. */
const FINAL: readonly string[] = [
  'GONE',
  'INACTIVE_REASON',
  'NOT_CHECKED_IN',
  'CHECKOUT_NOT_ALLOWED',
  'EVENT_CANCELLED',
  'NO_TICKET',
  'ALREADY_INSIDE',
] satisfies RestrictionCode[];

/** The texts and dialogs of a selector page that checks people in or out. */
export const checkinPage = (
  reasonName: string,
  showProfilePicture = false,
  direction: 'in' | 'out' = 'in',
): PeopleSelectorPage => ({
  text: {
    title: CheckinMessages.CHECK(direction),
    submit: CheckinMessages.CHECK(direction),
    done: CheckinMessages.CHECKED(direction),
    failed: CheckinMessages.REQUEST_FAILED,
  },
  dialog: {
    audioAlerts: true,
    message: reasonName,
    showProfilePicture,
    refusalTimeout: SystemAlertCloseTimeout.LONG,
  },
  refusalTexts: RESTRICTION_ERROR_MESSAGES,
});

/**
 * A refusal with the code GONE gets canOverride false, and a code outside FINAL gets true. This
 * judges the code alone; whether the user has the right to override is decided elsewhere.
 */
export const toCheckinOutcome = (result: {
  readonly successPeopleHashes: readonly string[];
  readonly errors: readonly RestrictionErrorRecord[];
}) => ({
  done: result.successPeopleHashes,
  refused: result.errors.map(({ personHash, code }) => ({
    personHash,
    code,
    canOverride: !FINAL.includes(code),
  })),
});
