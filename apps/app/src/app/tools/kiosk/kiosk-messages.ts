/**
 * Holds kiosk texts that belong to no single category. The PIN dialog tells two cases apart:
 * PIN_WRONG for a rejected PIN, PIN_CHECK_FAILED when the check itself throws.
 */
export const KioskMessages = {
  TITLE: 'Kiosk',
  DEVICE: 'This device is signed in as',
  LOGOUT: 'Logout',
  LOGOUT_TITLE: 'Log out of the kiosk',
  LOGOUT_BODY: 'Enter the PIN with which this device was set up.',
  PIN_LABEL: 'Kiosk PIN',
  PIN_WRONG: 'This is not the PIN of this kiosk',
  PIN_CHECK_FAILED: 'The PIN could not be checked',
  EMAIL_PIN: 'Email me the PIN',
  PIN_SENT: 'The PIN is on its way to whoever set up this kiosk',
  PIN_NOT_SENT: 'The PIN could not be sent',
} as const;
