/** The titles under which the settings of a Sorla are grouped. */
export const SettingsSection = {
  MODERATION: 'Moderation Settings',
  FEATURE_FLAGS: 'Feature Flags',
  STUDENT_ID_SETTINGS: 'Student ID Settings',
  HALL_PASS_SETTINGS: 'Hall Pass Settings',
  PBIS_SETTINGS: 'PBIS Settings',
  CHECKIN_SETTINGS: 'Checkin Settings',
  FLEX_TIME_SETTINGS: 'Flex Time Settings',
  PRIVACY_SETTINGS: 'Privacy Settings',
  MISC_SETTINGS: 'Misc Settings',
} as const;
