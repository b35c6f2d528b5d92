/** Whether a student checks in or out. */
export type CheckDirection = 'in' | 'out';

/**
 * The functions here fill in a direction or the name of a reason.
 */
export const SelfCheckinMessages = {
  SELF_CHECKIN: 'Self check in',
  SELF_CHECKOUT: 'Self Check Out',
  CHOICE: 'Scan the QR code of a room or an activity',
  SUCCESS_TITLE: 'Success',
  // The direction is part of the sentence: 'out' gives "Successfully checked out".
  SUCCESS: (direction: CheckDirection) => `Successfully checked ${direction}`,
  ERROR_TITLE: 'Error',
  UNKNOWN_ERROR: 'Oops something went wrong while processing your request',
  INACTIVE: (reason: string) => `"${reason}" is currently inactive`,
  NO_CHECKOUT: (reason: string) => `"${reason}" does not allow checkouts`,
} as const;

/**
 * Titles and descriptions are keyed by the values of `CheckDirection`, so a direction can select
 * its text directly. A new direction would need an entry in both.
 */
export const SelfCheckinModalMessages = {
  MODAL_TITLE: { in: 'Self Check in', out: 'Self Check Out' },
  BUTTON_LABEL_CANCEL: 'Cancel',
  BUTTON_LABEL_CONFIRM: 'Confirm',
  DESCRIPTION: {
    in: 'Are you sure you want to check yourself in?',
    out: 'Are you sure you want to check yourself out?',
  },
} as const;
