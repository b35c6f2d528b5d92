/**
 * Holds the English wording for dialogs in one constant object, with functions where a value has
 * to be inserted into the sentence. `as const` makes the properties read-only and keeps the
 * literal types of the plain strings.
 */
export const DialogMessages = {
  CANCEL: 'Cancel',
  CONFIRM: 'Confirm',
  DELETE: 'Delete',
  DISCARD: 'Discard',
  KEEP_DRAFT: 'Keep as draft',
  KEEP_DRAFT_QUESTION: 'Would you like to keep this as a draft?',
  UPLOAD_LOST: 'The upload has not finished. Its file will be lost.',
  DEFAULT_MESSAGE: 'Are you sure?',
  DELETE_IMAGE: 'Delete Image',
  DELETE_IMAGE_QUESTION:
    'Are you sure you want to delete this image? (this action cannot be undone)',
  DELETE_TITLE: (value: string) =>
    `Are you sure you want to delete this ${value}? This action cannot be undone.`,
  DELETE_SUBTITLE: 'If you would like to proceed:',
  DELETE_PLACEHOLDER: (value: string) => `Type ${value}`,
  DELETE_MISMATCH: (value: string) =>
    `The value you entered does not match, cannot delete ${value}`,
  OKAY: 'Okay',
  SKIP: 'Skip',
  CONTINUE_ANYWAY: 'Continue Anyway',
} as const;
