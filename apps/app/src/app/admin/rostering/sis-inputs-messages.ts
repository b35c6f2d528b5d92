/**
 * Provides the texts of the rostering settings: titles, tooltips, buttons, and the explanations of
 * the two methods. The settings component exposes them to its template as texts, and the school ID
 * field takes its hint from here. Several texts describe rules that the code enforces elsewhere,
 * so both have to change together. For example, the class list tooltip names the roles that must
 * be on, while the form disables that toggle through hasClasses. Likewise, SFTP_NEW and
 * SFTP_EXISTS rely on the first save of a method creating the account, and SFTP_KEEP on the
 * credentials being sent only once.
 */
export const SisInputsMessages = {
  SIS: 'SIS',
  TITLE_ROSTER_STUDENTS: 'Roster students',
  TOOLTIP_ROSTER_STUDENTS: 'Update student data via SIS',
  TITLE_ROSTER_PARENTS: 'Include primary parent contact info',
  TOOLTIP_ROSTER_PARENTS: 'Sync parent contact information via SIS',
  TITLE_ROSTER_TEACHERS: 'Roster teachers',
  TOOLTIP_ROSTER_TEACHERS: 'Update teacher data via SIS',
  TITLE_ROSTER_STAFF: 'Roster staff',
  TOOLTIP_ROSTER_STAFF: 'Update staff data via SIS',
  TITLE_ROSTER_ADMIN: 'Roster admin',
  TOOLTIP_ROSTER_ADMIN: 'Update admin data via SIS',
  TITLE_AUTO_UPDATE: 'Auto update',
  TOOLTIP_AUTO_UPDATE_STUDENTS:
    'Students will be automatically updated during SIS sync if they have changes',
  TOOLTIP_AUTO_UPDATE_TEACHERS:
    'Teachers will be automatically updated during SIS sync if they have changes',
  TOOLTIP_AUTO_UPDATE_STAFF:
    'Staff will be automatically updated during SIS sync if they have changes',
  TOOLTIP_AUTO_UPDATE_ADMIN:
    'Admins will be automatically updated during SIS sync if they have changes',
  TITLE_ARCHIVE: 'Archive',
  TOOLTIP_ARCHIVE_STUDENTS:
    "Students will be archived if they don't appear in the data returned from SIS",
  TOOLTIP_ARCHIVE_TEACHERS:
    "Teachers will be archived if they don't appear in the data returned from SIS",
  TOOLTIP_ARCHIVE_STAFF:
    "Staff will be archived if they don't appear in the data returned from SIS",
  TOOLTIP_ARCHIVE_ADMIN:
    "Admin will be archived if they don't appear in the data returned from SIS",
  TITLE_ROSTER_CLASS_LISTS: 'Sync class rosters as user lists automatically',
  TOOLTIP_ROSTER_CLASS_LISTS:
    'Sync class lists as user lists automatically. Student and teacher rosters must be enabled to import class lists.',
  TITLE_MANAGE_CLASS_LISTS: 'Manage class rosters to be synced',
  BUTTON_MANAGE: 'Manage',
  TITLE_ADD_EMAIL_LIST: 'Send rostering results email',
  TOOLTIP_ADD_EMAIL_LIST:
    'Send email notification about rostering status to email addresses listed',
  EMAIL_LIST_PLACEHOLDER: '[Email address list]',
  EMAIL_LIST_ADD_LABEL: 'Add email',
  TOOLTIP_SCHOOL_ID: 'Separate multiple school IDs with a comma',
  PLACEHOLDER_SA_TEST_URL: 'SA Test URL',
  ID_FIELD_KEY: 'ID Number field Key',
  BUTTON_TEST: 'Test connection / URL',
  BUTTON_RUN_DAILY: 'Run daily sync',
  BUTTON_RUN_WEEKLY: 'Run weekly sync',
  BUTTON_SAVE: 'Save',
  BUTTON_RESET: 'Reset',
  BUTTON_DELETE: 'Delete',
  DELETE_MSG: 'Are you sure you want to delete the configuration details and disable rostering?',
  SECTION_PEOPLE: 'People',
  SECTION_CLASSES: 'Class rosters',
  SECTION_RESULTS: 'Results',
  ONE_ROSTER_TITLE: 'OneRoster API',
  ONE_ROSTER_DETAILS:
    'We read the rosters from your SIS every night. Enter the connection details that it gives you.',
  SFTP_TITLE: 'SFTP',
  SFTP_DETAILS: 'Your SIS uploads its roster files to an account on our server every night.',
  SFTP_NEW: 'Save once to get the account.',
  SFTP_EXISTS: 'For a new account, delete this configuration and save it again.',
  SFTP_KEEP: 'Copy these now: they are shown only once.',
} as const;

/**
 * Labels for the parts of the SFTP account. The settings component pairs each with its value, in
 * the order host, username, password, and has no pairs while the service holds no credentials. A
 * further part needs an entry here and a pair there.
 */
export const SftpCredentialName = {
  HOST: 'SFTP Host',
  USERNAME: 'SFTP Username',
  PASSWORD: 'SFTP Password',
} as const;
