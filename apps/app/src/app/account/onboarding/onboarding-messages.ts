export const OnboardingMessages = {
  BACK: 'Back',
  CONTINUE: 'Continue',
  NEXT_STEP: 'Next Step',
  FINISH: 'Finish',
  OR_SIGN_UP: 'Or Sign up with:',
  SSO_AS: 'Signing up as',
  SSO_FORGET: 'Sign up another way',
  AGREE: 'By signing up and using the Sorla Services, you agree to the',

  MEMBER_TITLE: "Looks like you're already in Sorla!",
  MEMBER_ENTER: 'Take me to my sorla!',
  MEMBER_LOGOUT: 'Logout',

  JOIN_TITLE: 'Join with a code',
  JOIN_HINT: 'Your school has given you a code, or has sent you a PIN.',
  JOIN_LABEL: 'Enter Join/Invite Code',
  JOIN_UNKNOWN: 'No Sorla has this code or PIN. Please check it and try again.',
  JOIN_USED:
    'This invitation has been used or is no longer valid. If you have joined already, go back and sign in.',

  CONFIRM_TITLE: 'Connect to Your Sorla',
  CONFIRM_HINT: "Let's make sure you're where you want to be",
  CONFIRM_TEXT: 'You are about to join ',
  CONFIRM_YES: 'This is correct',
  CONFIRM_NO: "This isn't the Sorla I want to join",

  PIN_EMAIL_TITLE: 'Verify Email',
  PIN_EMAIL_HINT: "Let's make sure we have the correct email.",
  PIN_EMAIL_LABEL: 'Email address',
  PIN_EMAIL_FIELD_HINT: 'This is the email in which you received your PIN',
  PIN_EMAIL_WRONG: 'Your PIN was not sent to this address.',

  JOIN_INFO_TITLE: 'Now set up your account',
  JOIN_INFO_HINT: 'A few bits of info about you',
  JOIN_WRONG_SPOT: "Whoops, I'm in the wrong spot",
  JOIN_TAKE_BACK: 'Take me back',

  JOIN_SUCCESS: 'Success!',
  JOIN_ENTERING: 'We are now taking you to',
  JOIN_BUTTON: 'Join',
  JOIN_FAILED: 'There was an error while making your account. Please try again',

  CREATE_TITLE: 'Create a Sorla',
  CREATE_HINT: 'Who are you?',
  CREATE_TEACHER: 'Teacher',
  CREATE_SCHOOL_ADMIN: 'School Admin',

  ACCOUNT_TITLE: 'Create your account',
  ACCOUNT_EMAIL_HINT: "We'll send your verification code to this address.",

  PASSWORD_TITLE: 'Create your password',
  PASSWORD_HINT: "You'll use this for future sign-ins",

  VERIFY_TITLE: 'Verify',
  VERIFY_HINT: 'Enter the 4 digit code sent to ',
  VERIFY_LABEL: 'Code',
  VERIFY_PASTE: 'Paste code',
  VERIFY_PASTE_FAILED: 'Clipboard does not contain code!',
  VERIFY_RESEND: 'Resend Code?',
  VERIFY_RESENT: 'Verification code resent',
  VERIFY_SEND_FAILED: 'Something went wrong. Try again later',
  VERIFY_WRONG: 'This is not the code that we sent last.',
  VERIFY_DONE: 'Your email is verified',

  SORLA_TITLE: 'Name your Sorla',
  SORLA_LABEL: 'Sorla name',
  SORLA_HINT:
    'Use descriptive language like “Ms. Lee’s Grade 5”, “Northside School Band” or “Northside High School”',
  PLACE_TITLE: 'We need a location for your Sorla.',
  PLACE_SCHOOL: 'Search for my school',
  PLACE_CITY: 'Search for my city',
  PLACE_SCHOOL_LABEL: 'Enter School Name',
  PLACE_CITY_LABEL: 'Enter City',
  PLACE_SCHOOL_EMPTY: 'Type the name of your school',
  PLACE_CITY_EMPTY: 'Type the name of your city',

  AGREEMENT_TITLE: 'User Agreement',
  AGREEMENT_NEEDED: 'We need your agreement before we go on.',
  AGREEMENT_DECLINE: 'Decline',
  AGREEMENT_ACCEPT: 'Accept',

  CREATING_TITLE: 'Great job!',
  CREATING: 'We are now creating your Sorla',
  CREATE_BUTTON: 'Create Sorla',
  CREATE_FAILED: 'There was an error while creating your sorla. Please try again.',
  CREATED_SIGN_IN: 'Your Sorla has been created. Sign in to open it.',
} as const;

export const PersonalInfoLabels = {
  ROLE: 'I am a...',
  FIRST_NAME: 'First Name',
  LAST_NAME: 'Last Name',
  EMAIL: 'Email',
  PHONE: 'Phone',
  PHONE_INVALID: 'This is no valid phone number',
  GRADE: 'Grade',
} as const;

/** The texts surround links, so they begin or end with a blank. */
export const UserAgreementTexts = {
  AGREE: "By signing up, you agree to Sorla's ",
  TERMS: 'Terms of Use',
  AND: ' and ',
  PRIVACY: 'Privacy Policy',
  COLLECTING:
    'You also agree to Sorla collecting information from you in order to provide our service. This information may include your name, school, email and phone number. ',
  LEARN_MORE: 'Learn More',
} as const;
