/**
 * Supplies the wording of the check-in kiosk, from its setup to the result.
 */
export const KioskCheckInMessages = {
  SETUP_TITLE: 'Select available check ins',
  CARD_TITLE: 'Check in kiosk',
  CHOICE_TITLE: 'Select a check in',
  CHOICE_SUBMIT: 'Check in',
  FAILED: 'You are not checked in',
  TAB_CHECKIN: 'Check in',
  EMPTY_TITLE: 'No check in reasons available',
  EMPTY_SUBTITLE: 'Enable reasons for kiosk mode on the check in reasons page',
  CHECKED_IN: 'Checked in',
  // Heads a refusal; the reasons are listed separately.
  DENIED: (name: string) => `Check in denied for ${name}`,
} as const;
