export const SessionMessages = {
  UNKNOWN_ERROR: 'Unknown error. Please try again later',
  NOT_SIGNED_IN: 'Your account is ready. Sign in to go on.',
  CHANGE_SORLA_FAILED: 'Failed to change Sorla',
  LOAD_SORLAS_FAILED: 'Could not load the names of the Sorlas',
  REMEMBER: 'Remember your login credentials?',
  REMEMBER_BTN: 'Remember',
  FORGET_BTN: 'Forget',
} as const;
