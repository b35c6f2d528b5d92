/**
 * Texts for checking in and out and for the pages of the check-in manager. The direction is passed
 * in, so "out" gives "Check out" as a button and "checked out" as a result.
 */
export const CheckinMessages = {
  CHECK: (direction: 'in' | 'out') => `Check ${direction}`,
  CHECKED: (direction: 'in' | 'out') => `checked ${direction}`,
  REQUEST_FAILED: 'Something went wrong when trying to make the request',
  REASONS_FAILED: 'The check in reasons could not be loaded',
} as const;

/**
 * The first four entries are pairs of title and description, in the order in which the route
 * helper unpacks them.
 */
export const CheckinManagerMessages = {
  DASHBOARD: ['Dashboard', 'View and manage check in activities'],
  REPORTS: ['Reports', 'View and manage check in reports'],
  REASONS: ['Reasons', 'Manage check in reasons'],
  SETTINGS: ['Settings', 'Manage check in settings'],
  SUBHEADING_CHECK_IN_TITLE: 'Check in',
  SETTING_ENABLE_KIOSK: 'Enable check in kiosk',
} as const;
