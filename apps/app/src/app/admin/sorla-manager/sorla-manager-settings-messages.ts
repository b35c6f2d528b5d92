export const SorlaManagerSettingsMessages = {
  TITLE: 'Settings',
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
} as const;

export const SorlaDashboardModulesMessages = {
  TITLE: 'Modules',
  DIGITAL_ID: 'Student ID',
  COMMUNITY: 'Community & Communication',
  HALL_PASS: 'Hall Pass',
  BEHAVIOR: 'Behaviors',
  CHECK_IN: 'Check in',
  FLEX_TIME: 'FlexTime',
  READ_ONLY: 'Modules are part of your plan. Ask us to change them.',
} as const;
