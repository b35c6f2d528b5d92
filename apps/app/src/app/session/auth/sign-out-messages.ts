export const SignOutMessages = {
  LOGOUT: 'Do you want to log out?',
  LOGOUT_BTN: 'Logout',
  CANCEL: 'Cancel',
  DISCARD_IN_OTHER_TAB: 'Another tab has unsaved changes. Do you want to discard them?',
} as const;
