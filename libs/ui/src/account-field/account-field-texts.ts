/** The texts of the account fields. Error texts have the kind of the error as their key. */
export const EmailTexts = {
  LABEL: 'Email Address',
  HINT: 'Enter an email address',
  ERRORS: {
    maxlength: 'Email address must be 50 characters or less',
    email: "Sorry, that's not a real email address",
    required: 'You must provide an email address',
    emailTaken: 'Sorry, that email address is already taken',
    savePersonDetail: 'Error occurred while saving email address, try again later',
  },
} as const;

/**
 * The field finds `pattern` and `max` by itself, `pinTaken` follows from the backend's answer, and
 * `incorrect` can come from the caller through the field's `error` input.
 */
export const PinTexts = {
  LABEL: 'PIN',
  HINT: 'PINs must be unique within your Sorla',
  ERRORS: {
    pattern: 'The PIN you provided contains invalid characters',
    required: 'You must provide a PIN',
    pinTaken: 'Sorry, that PIN is already in use',
    max: 'A PIN must be less than 2147483647',
    incorrect: 'Whoops, looks like your PIN is incorrect. Please try again.',
  },
} as const;

/**
 * LABEL stands in where the field has no placeholder. CHANGE replaces the usual label of the edit
 * button. A kind that `findPasswordError` returns needs a key here to have a text.
 */
export const PasswordTexts = {
  LABEL: 'Password',
  HINT: 'Choose a mix of 8 to 16 letters, numbers, and symbols',
  CHANGE: 'Change Password',
  ERRORS: {
    maxlength: 'Your password must be 16 letters or less',
    minlength: 'Your password must be at least 8 letters long',
    pattern: 'Please use a mix of letters, numbers, and symbols',
    required: 'You must provide a password',
    savePassword: 'Error occurred while saving password, try again later',
  },
} as const;

/**
 * CANCEL is used as the accessible name of a button that shows just an icon.
 */
export const InlineEditTexts = { EDIT: 'Edit', SAVE: 'Save', CANCEL: 'Cancel' } as const;
