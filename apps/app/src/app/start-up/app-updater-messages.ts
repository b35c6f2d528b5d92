/**
 * Holds the fixed texts of the dialog that offers an update.
 */
export const AppUpdaterMessages = {
  HEADING: 'Update available!',
  MESSAGE: 'This new version brings performance updates and other bug fixes',
  UPDATE_LATER: 'Update later',
  UPDATE_NOW: 'Update now',
} as const;
