/**
 * Holds the display texts for the file pages as two constant objects, one for the list of files
 * and one for the upload overlay. Entries that need a name, a time or a count are functions, so
 * the caller passes the raw value and gets the finished sentence.
 */
export const FilesMessages = {
  TITLE: 'Files',
  ADD: 'Add file',
  ADD_URL: 'Add a web link',
  UPLOADED: (time: string) => `Uploaded ${time}`,
  DELETE: 'Delete',
  DELETE_FILE: (name: string) => `Delete "${name}"`,
  DELETE_QUESTION: (name: string) =>
    `Are you sure you want to delete this file "${name}"? This action cannot be undone.`,
  DELETE_FAILED: 'uh oh, an error occurred, please try again later',
  LOAD_FAILED: 'unable to retrieve files, please try again later.',
  EMPTY: 'No files have been added yet',
  EMPTY_HINT: 'Add forms, menus and schedules for everybody to download',
} as const;

export const FileUploadOverlayMessages = {
  TITLE: 'Upload files',
  UPLOAD: 'Upload',
  CANCEL: 'Cancel',
  NAME: 'File name',
  RENAME: 'Rename',
  SAVE: 'Save',
  UNDO: 'Undo',
  REMOVE: (name: string) => `Remove "${name}"`,
  NAME_TOO_LONG: 'Your file name must be 255 letters or less',
  NAME_INVALID: 'Invalid file name format or contains invalid characters',
  NAME_MISSING: 'You must provide a name for your file',
  NO_FILES: 'No files available to upload, select files and try again',
  UPLOAD_FAILED:
    'An error occurred while uploading file(s). Click on the error icon(s) below for more information.',
  SAVE_FAILED: 'an error occurred while saving files.',
  // Only counts above 1 take the plural: 1 gives "File Successfully Uploaded", 3 gives "Files
  // Successfully Uploaded".
  SAVED: (count: number) => `${count > 1 ? 'Files' : 'File'} Successfully Uploaded`,
} as const;
