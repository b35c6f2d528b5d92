export const FileUploadMessages = {
  ADD: 'Add photos',
  PICTURE: (position: number) => `Picture ${position.toString()}`,
  UPLOADING: 'Uploading',
  UPLOAD_ERROR: 'This picture could not be uploaded.',
  RETRY: 'Try again',
  REMOVE: 'Remove',
  MOVE_LEFT: 'Move left',
  MOVE_RIGHT: 'Move right',
  DELETE: 'Delete',
  DELETE_QUESTION: 'Are you sure you want to delete this image?',
} as const;
