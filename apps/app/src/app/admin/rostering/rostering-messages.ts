/**
 * Holds the texts of the rostering page, of the results of its calls and of the question about a
 * missing SFTP account. NON_ACCOUNT_MANAGE_MSG serves both the page that replaces the settings and
 * the warning in RosterService, so it must make sense in either place. SFTP_FAILED ends with a
 * colon and a space because the error's own message is appended to it. SftpAccountQuestion is
 * handed to the dialog as a whole, so its keys have to be those that the dialog reads.
 */
export const RosteringMessages = {
  METHOD_SELECT_TITLE: 'Rostering Method',
  STATE_SELECT_MSG: 'Enable Automatic Rostering',
  STATE_SELECT_WAITS: 'Starts once the settings below are saved',
  ROSTERING_DISABLE_MSG: 'Are you sure you want to disable the current rostering method?',
  DISABLE: 'Disable',
  HELP: 'How to set up Automatic Rostering',
  NON_ACCOUNT_MANAGE_MSG: 'You must be an owner in order to manage rostering',
  ERROR_MSG: 'An error has occured during your SIS roster sync and requires an action',
  VIEW_ERROR: 'View error',
  LOAD_FAILED: 'The rostering settings could not be loaded',
} as const;

/** The messages about the results of the calls. */
export const RosteringOutcomes = {
  SAVED: 'Your SIS settings were successfully updated!',
  SAVE_FAILED: 'An error saving your settings occurred! Please try again later.',
  SFTP_FAILED: 'Error contacting SFTP server: ',
  TYPE_REQUIRED: 'Sis Type is required!',
  CLASS_ROSTERS_SAVED: 'Data will be synced during our nightly roster syncs',
  DELETE_FAILED: 'The configuration could not be deleted',
  SWITCH_FAILED: 'Automatic rostering could not be changed',
  TEST_FAILED: 'The connection could not be tested',
  DAILY_SYNC: 'Triggered Daily sync',
  WEEKLY_SYNC: 'Triggered weekly sync!',
  SYNC_FAILED: 'The sync could not be started',
} as const;

/** Asked when the first save was interrupted, so that nobody knows whether there is an account. */
export const SftpAccountQuestion = {
  heading: 'Create the SFTP account?',
  message:
    'The first save was interrupted, so there may be no account yet. If a colleague has created one since, its password will stop working.',
  confirmActionBtn: 'Create account',
  closeBtn: 'Only save settings',
} as const;
