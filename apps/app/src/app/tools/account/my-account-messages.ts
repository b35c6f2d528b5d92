/**
 * Holds the texts for the account page, its password form and the preferences. Components expose
 * these objects as fields, because templates can't read imports directly. `as const` makes the
 * entries read-only for the compiler.
 */
export const MyAccountMessages = {
  TITLE: 'My Account',
  CHANGE_PHOTO: 'Change photo',
  PHOTO_ERROR: 'Your photo could not be changed',
  CHANGE_PASSWORD: 'Change Password',
  UPDATE_PASSWORD: 'Update password',
  CURRENT_PASSWORD_LABEL: 'Current password',
  NEW_PASSWORD_LABEL: 'New password',
  CONFIRM_PASSWORD_LABEL: 'Confirm password',
  PASSWORD_MISMATCH: 'This is not the new password',
  PASSWORD_UPDATED: 'Your password has been changed',
  PASSWORD_ERROR: 'Your password could not be changed',
  DELETE_ACCOUNT: 'Permanently delete your account',
  DELETE_BUTTON: 'Delete Account',
  DELETE_QUESTION: 'Delete your account?',
  // A function, because the text names the Sorla: "Oakfield" gives "can no longer sign in to
  // Oakfield". The text for super administrators needs no name, as it covers all Sorlas.
  DELETE_CONSEQUENCE: (sorla: string) =>
    `You will be signed out and can no longer sign in to ${sorla}. If you belong to other Sorlas, your accounts there stay.`,
  DELETE_CONSEQUENCE_SUPERADMIN:
    'You will be signed out, and your super administrator account ends in all Sorlas, not only in this one.',
  DELETE_ERROR: 'Your account could not be deleted',
  CANCEL: 'Cancel',
} as const;

/**
 * The password form tracks its list items by the text itself, so no two lines may be equal.
 */
export const PASSWORD_REQUIREMENTS = {
  HEADER: 'Your new password needs:',
  LINES: [
    '8 to 16 characters',
    'at least one letter',
    'at least one number',
    'at least one symbol',
  ],
} as const;

export const PreferencesMessages = {
  RESET: 'Reset to defaults',
  RESET_QUESTION: 'Reset all preferences to their defaults?',
  RESET_ERROR: 'Your preferences could not be reset',
  LOAD_ERROR: 'Your preferences could not be loaded',
  SAVE_ERROR: 'Your preference could not be saved',
} as const;
