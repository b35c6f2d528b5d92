/**
 * Texts that setting rows show: button labels, the message for a failed save, and unmet
 * requirements.
 */
export const SettingRowMessages = {
  ENABLE: 'Enable',
  DISABLE: 'Disable',
  CANCEL: 'Cancel',
  SAVE_FAILED: 'The setting could not be saved',
  STUDENT_ID_REQUIRED: 'Student ID Expansion Pack must be enabled first',
  COMMUNITY_REQUIRED: 'Community & Communication Expansion Pack must be enabled first',
} as const;
