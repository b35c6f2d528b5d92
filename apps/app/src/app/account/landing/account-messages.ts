/** The texts of the sign-in pages that load on demand. */
export const AccountMessages = {
  CANCEL: 'Cancel',
  SIGN_IN: 'Back to sign-in',

  INVITED: 'Your school has already added you. Use your PIN to join.',
  INVITED_BTN: 'Enter PIN',

  FORGOT_TITLE: 'Forgot Password',
  FORGOT_HINT: 'We send you a link with which you choose a new one.',
  FORGOT_BTN: 'Reset Password',
  FORGOT_FAILED: 'Failed to reset password. Try again later.',
  FORGOT_SENT: 'Email sent to ',

  RESET_TITLE: 'Sorry! Something went wrong',
  RESET_INVALID: 'Invalid or expired reset token.',
  RESET_FAILED: 'Unable to reset password. Try again later.',
  EXIT: 'Exit',

  PASSWORD_TITLE: 'Hello again!',
  PASSWORD_PLACEHOLDER: 'Enter your password',
  PASSWORD_FORGOT: 'Forgot Password?',

  CREATE_TITLE: 'Create account password',
  CREATE_FAILED: 'Could not create account at this time',
  CREATE_RESET: 'Password reset successfully',

  PIN_TITLE: 'Welcome to Sorla',
  PIN_PLACEHOLDER: 'Provide your PIN to join',
  PIN_HINT: 'Your PIN is an 8 digit number that you received via email or from your administrator.',
  PIN_WELCOME: 'Your PIN is right',

  JOINING_GREETING: 'Hi, ',
  JOINING: 'You are joining the',
  JOINING_SLOW: 'This takes longer than usual.',

  COUNTRY_TITLE: "Let's get started!",
  COUNTRY_HINT: 'Where is your Sorla?',
  CAN: 'Canada',
  USA: 'United States',
  INTL: 'Elsewhere',

  PORTAL_TITLE: 'Sign in to Sorla?',
  PORTAL_HINT:
    'Another page has sent you here to sign in. Go on only if you have just chosen Sorla there yourself.',
  PORTAL_SIGN_IN: 'Sign in',

  KIOSK_TITLE: 'Set this device up as a kiosk',
  KIOSK_EMAIL: 'Email address',
  KIOSK_PIN: 'Kiosk PIN',
  KIOSK_SIGN_IN: 'Sign in to kiosk',
  KIOSK_FAILED: 'There was a problem login into the kiosk. Please try again.',
} as const;

/**
 * A function and not an entry of AccountMessages, because the name belongs in the middle of the
 * sentence. FORGOT_SENT, by contrast, ends where its variable part begins, so its caller can
 * simply append the address. The provider is inserted unchanged, so pass the name as people should
 * read it: ssoFailure('School Login') gives "There was an issue logging in to School Login, please
 * try again".
 */
export const ssoFailure = (provider: string) =>
  `There was an issue logging in to ${provider}, please try again`;
