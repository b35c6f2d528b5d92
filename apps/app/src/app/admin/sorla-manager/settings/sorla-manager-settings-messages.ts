/**
 * Holds the texts of the settings page and, in a second table, the texts of each reset. The keys
 * of `ResetMessages` are more than labels: `ResetKind` is derived from them, so a new key also
 * needs a call in `SorlaResetService`, and its position decides where the row appears. An entry
 * carries the label and tooltip of the row, the question of the confirmation dialog and the
 * message for a failed call. The dialog repeats the tooltip as its details, so that text should
 * say what is deleted and what stays. `as const` keeps the keys and texts as readonly literal
 * types.
 */
export const SorlaManagerSettingsMessages = {
  SETTING_POSTING: 'Posting',
  ROLES_FEED: 'Allow the following roles to post to the main feed:',
  ROLES_VIDEO: 'Allow the following roles to upload custom videos:',
  ROLES_COMMENT: 'Allow the following roles to comment by default:',
  ROLES_GALLERY: 'Allow the following roles to add photos to the gallery:',
  ROLES_GROUP: 'Allow the following roles to add groups to your Sorla:',
  ROLE_FIXED: 'This cannot be changed for this role',
  ROLES_ERROR: 'The roles could not be loaded',
  ROLE_SAVE_ERROR: 'The role could not be changed',
  SETTING_GROUP: 'Groups',
  SETTING_GALLERY: 'Gallery',
  PHOTO_GALLERY: 'Enable Photo Gallery',
  TOOLTIP_PHOTO_GALLERY: 'Everybody in your Sorla can look at the photos of the gallery',
  SETTING_MESSAGING: 'Messaging',
  DIRECT_MESSAGING: 'Enable Direct Messaging',
  TOOLTIP_DIRECT_MESSAGE: 'People can write to each other, as far as their roles allow',
  PERSONAL_PREFERENCE: 'Allow users to disable direct messaging in their preferences',
  SETTING_MODERATION: 'Moderation',
  MODERATION: 'Enable Moderation',
  TOOLTIP_MODERATION: 'Posts, comments and messages are checked for language that may do harm',
  MODERATION_BLOCK: 'Enable Blocking Flagged Content',
  TOOLTIP_MODERATION_BLOCK: 'What was found is hidden until somebody has looked at it',
  SETTING_STUDENT_SCHEDULE: 'Schedules',
  SETTING_STUDENT_SCHEDULE_ENABLE: 'Enable student schedules',
  SETTING_STUDENT_SCHEDULE_TOGGLE_ON: 'Student schedules enabled',
  SETTING_STUDENT_SCHEDULE_TOGGLE_OFF: 'Student schedules disabled',
  SETTING_BELL_SCHEDULE: 'Enable bell schedules',
  SETTING_BELL_SCHEDULE_ENABLE_FOR_TEACHERS_STUDENTS:
    'Show bell schedules to teachers and students',
  SETTING_UPDATED: 'Setting updated successfully',
  SETTING_FEATURE_ROLLOUT: 'Feature rollout',
  SETTING_FEATURE_BETA: 'Enable beta features',
  SETTING_FEATURE_CUSTOMER_COUNCIL: 'Member of the customer council',
  SETTING_RESET: 'Reset data',
  BUTTON_RESET: 'Reset',
  RESET_TITLE: 'Are you sure?',
  RESET_SUCCESS: 'Success!',
} as const;

/** The reset rows, in their order. */
export const ResetMessages = {
  resetPoints: {
 label: 'Leaderboard', tooltip: 'Starts the leaderboard from zero. The points history stays.', question: "Resetting all points is permanent.", failed: 'Resetting points failed. Please try again later.' },
  resetPointsHistory: {
 label: 'Points and Leaderboard', tooltip: 'Deletes all points, with their history and the leaderboard.', question: "Resetting all points is permanent.", failed: 'Resetting points failed. Please try again later.' },
  resetGroups: {
 label: 'Groups and Members', tooltip: 'Deletes all groups together with their members.', question: "Resetting all groups is permanent.", failed: 'Resetting groups failed. Please try again later.' },
  resetGroupsMembers: {
 label: 'Group Members Only', tooltip: 'Removes all members from all groups. The groups stay.', question: "Resetting group members is permanent.", failed: 'Resetting group members failed. Please try again later.' },
  resetSorlaContent: {
 label: 'Content', tooltip: 'Deletes everything that was posted to the feed.', question: "Resetting the Sorla's content is permanent. This will delete all feed content.", failed: 'Resetting sorla content failed. Please try again later.' },
  resetAutomationCounters: {
 label: 'Automation Counters', tooltip: 'Sets the counters of all behavior automations back to zero.', question: "Resetting all automation counters is permanent.", failed: 'Resetting automation counters failed. Please try again later.' },
  resetUserLists: {
 label: 'User Lists', tooltip: 'Deletes all user lists. The people stay.', question: "Resetting all user lists is permanent.", failed: 'Resetting user lists failed. Please try again later.' },
} as const;
