/**
 * Texts of the file input, with functions where names are filled in.
 */
export const FileInputMessages = {
  // With "photo" and true: "Upload or drag photo here."
  HEADING: (name: string, canDrop: boolean) => `Upload ${canDrop ? 'or drag ' : ''}${name} here.`,
  FRIENDLY_NAME: 'file',
  ADD: 'Add file',
  WRONG_TYPE: (names: string) => `This type of file can't be added here: ${names}`,
  LIBRARY_TITLE: 'Photo Library',
  LIBRARY_OPEN: 'Choose files',
  CANCEL: 'Cancel',
  CAMERA_ERROR: 'The camera could not be used. Please try again.',
  CAMERA_DENIED: "Allow Sorla to use the camera in your phone's settings, then try again.",
} as const;
