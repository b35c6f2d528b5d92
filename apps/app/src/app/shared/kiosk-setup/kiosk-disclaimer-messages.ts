/**
 * Holds the texts of the kiosk disclaimer and of the messages that follow it, and a label for each
 * kiosk setting.
 */
export const KioskDisclaimerMessages = {
  WARNING_TITLE: 'Before you switch on a kiosk',
  DEVICE_SECURITY: 'Lock the device to this application, so that students cannot leave it.',
  PHYSICAL_SECURITY: 'Put the device where a member of staff can see it.',
  USER_TRAINING: 'Show staff and students how the kiosk is used, and keep its PIN secret.',
  DATA_PRIVACY: 'The kiosk shows names and ID photos to whoever stands in front of it.',
  DISCLAIMER_TITLE: 'Disclaimer',
  DISCLAIMER_BODY:
    'Your school is responsible for securing and supervising its kiosk devices, and for the student information that they show.',
  CANCEL_BUTTON: 'Cancel',
  ACCEPT_BUTTON: 'Accept',
  // Takes one of the labels below: "Hall pass" gives "Hall pass kiosk activated".
  ACTIVATED: (label: string) => `${label} kiosk activated`,
  SWITCH_OFF_FAILED: 'The kiosk could not be switched off again',
} as const;

/**
 * `openDisclaimer` looks labels up by `KioskSettingKey`, so each of those keys needs an entry.
 */
export const KIOSK_SETTING_LABELS = {
  FTM_KIOSK: 'FlexTime',
  CHECKIN_KIOSK: 'Check in',
  PASS_HALLPASS_KIOSK: 'Hall pass',
} as const;
