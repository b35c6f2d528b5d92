/**
 * The messages for errors by their kind. The placeholders `{…}` are replaced with the error's
 * values, in their order.
 */
export const FormErrorMessages: Readonly<Record<string, string>> = {
  default: 'Invalid Input',
  required: 'This is a required field',
  min: 'number is smaller than min value of {max}',
  max: 'number is larger than max value of {max}',
  email: 'incorrect email format',
  minlength: 'required length is {requiredLength}, you have {actualLength}',
  maxlength: 'max length is {requiredLength}, you have {actualLength}',
  pattern: 'input entered does not match pattern',
  requiredTrue: '',
  positiveInteger: 'This must be a positive number',
  dateInPast: "This can't be a date in the past",
  invalidTimeComparison: 'End time must be after the start time',
  invalidDateTimeInPast: 'Date/time is in the past',
  invalidEmails: 'All values must be valid email addresses',
  invalidPhoneNumbers: 'All values must be valid phone numbers',
};

/**
 * Fixed texts of the fields that aren't errors. Code reads them by property name and not by an
 * error's kind. `as const` keeps the exact keys and texts in the type, so a misspelled key doesn't
 * compile, while the record above accepts any string as a key.
 */
export const FormFieldMessages = {
  CLEAR: 'Clear',
  SHOW_PASSWORD: 'Show password',
  HIDE_PASSWORD: 'Hide password',
} as const;
