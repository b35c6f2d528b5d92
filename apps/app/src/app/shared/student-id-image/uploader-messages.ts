/**
 * Fixed texts for choosing, rotating, removing and saving an ID photo; `as const` gives each
 * property its exact literal type and makes it read-only.
 */
export const UploaderMessages = {
  TITLE: 'ID photo',
  CHOOSE: 'Choose a photo',
  NO_PHOTO: 'No photo is selected. Saving now leaves the ID without one.',
  UNCHANGED: 'No photo is selected. Saving now changes nothing.',
  ROTATE: 'Rotate photo',
  REMOVE: 'Remove photo',
  CANCEL: 'Cancel',
  SAVE: 'Save',
  UNREADABLE: 'This file could not be opened as a picture.',
  SUBMIT_ERROR: 'An error occured, please try again.',
} as const;
