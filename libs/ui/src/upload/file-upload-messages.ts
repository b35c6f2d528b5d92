/*
 * Holds the English texts of the upload fields, some of them as functions that insert a file name
 * or a position.
 */
import { FailureMessages } from '../failure/failure-messages.ts';

export const FileUploadMessages = {
  ADD: 'Add photos',
  PICTURE: (position: number) => `Picture ${position.toString()}`,
  UPLOAD_ERROR: 'This picture could not be uploaded.',
  FAILED: 'Upload failed',
  FAILURE: {
    // `FAILURE` is indexed with the reason of a refused file, and `other` covers the remaining
    // errors, so the keys must match those reasons.
    type: (name: string) => `"${name}" is not a type of file that can be added here.`,
    size: (name: string) => `"${name}" is empty or too large.`,
    other: (name: string) => `"${name}" could not be uploaded. Check your connection.`,
  },
  NO_PICTURE: (names: string) => `This is not a picture, or it is damaged: ${names}`,
  CHANGE: 'Change',
  FRIENDLY_NAME: 'photo',
  RESET: 'Reset to default',
  RETRY: FailureMessages.TRY_AGAIN,
  REMOVE: 'Remove',
  MOVE_LEFT: 'Move left',
  MOVE_RIGHT: 'Move right',
  DELETE: 'Delete',
  DELETE_QUESTION: 'Are you sure you want to delete this image?',
} as const;
