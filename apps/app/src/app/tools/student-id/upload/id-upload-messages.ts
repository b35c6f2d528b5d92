/*
 * Collects the English texts of the bulk upload in three groups: the form, the progress window and
 * the result. Entries that depend on names or counts are functions, so callers have to call them,
 * while the rest are used as they stand. The texts for an unusable template are repeated word for
 * word in the tests, so both have to change together.
 */
import { formatCount } from '#ui/text/format-count.ts';
import { joinLabels } from '#ui/text/join-labels.ts';

export const IdUploadMessages = {
  DIRECT_UPLOAD_METHOD: 'Direct upload method',
  TEMPLATE_FILE_METHOD: 'Template file method',
  UPLOAD_PHOTOS_OR_ZIP: 'Upload photos or zip file with filenames matching user ID numbers',
  EXAMPLE: ['Ex. For user ID ', '123456', ', name the photo ', '123456.png'],
  STEP_1_DOWNLOAD_TEMPLATE: 'Step 1: Download template',
  TEMPLATE_XLSX: 'template.xlsx',
  STEP_2_FILL_OUT_TEMPLATE: 'Step 2: Fill out template and upload',
  TEMPLATE_INSTRUCTIONS:
    'Each row should contain a users ID number and the filename of their corresponding photo.',
  UPLOAD_TEMPLATE: 'Upload template',
  STEP_3_UPLOAD_PHOTOS: 'Step 3: Upload photos or zip file',
  DRAG_DROP_OR_BROWSE: 'Drag and drop files or browse',
  PHOTOS_REQUIREMENTS: 'Photos must be .jpg or .png and less than 1mb each',
  BROWSE_FILES: 'Browse files',
  PHOTOS_LABEL: 'photos',
  UPLOAD_BUTTON: 'Upload',
  MODAL_TITLE: 'Upload Photos',
  CANCEL_BUTTON: 'Cancel',
  SUCCESS_DIALOG_TITLE: 'Upload complete',
  SUCCESS_DIALOG_MESSAGE:
    'Photos are now being matched to users in the background. You can safely navigate away or close your browser. You’ll receive a notification when the photo mapping is complete.',
  METHOD: 'Upload method',
  REMOVE: 'Remove',
  NO_FILES: 'Choose the photos or a zip file first.',
  NO_TEMPLATE: 'Upload the filled-out template first.',
  // Names the files refused by the file input together with the photos that the upload form found
  // too large.
  REFUSED: (names: readonly string[]) =>
    `Left out because of their type or size: ${joinLabels(names, 5)}`,
  UPLOAD_ERROR: 'The photos could not be uploaded, and no ID was changed.',
  // Isn't shown in the form. The upload service puts it in the error field of a template row whose
  // owner it can't find, and the row goes to the backend with it.
  UNKNOWN_ID: (number: string) => `Unknown ID number ${number}`,
  TEMPLATE_EMPTY: 'The file is empty or could not be read.',
  TEMPLATE_COLUMNS: 'The file does not contain the required columns.',
  TEMPLATE_NO_ROWS: 'The template does not name any photo.',
  TEMPLATE_UNREADABLE: 'An error occurred while reading the file.',
} as const;

export const IdUploadProgressMessages = {
  MODAL_TITLE: 'Uploading photos',
  CANCEL_BUTTON: 'Cancel',
  UPLOAD_TITLE: 'Upload in progress',
  UPLOAD_DESC:
    'Please keep this window open. Closing this window, navigating away, or shutting down your device will cancel the upload.',
  // Serves both as the visible text and as the label of the progress bar for screen readers, so
  // the two can't differ.
  PROGRESS: (count: number, total: number) =>
    `Uploading ${formatCount(count)} of ${formatCount(total)}`,
  CANCEL_TITLE: 'Are you sure you want to cancel upload?',
  CANCEL_DESC: 'All uploaded photos will be lost and you will have to start over.',
  CANCEL_CONFIRM_BUTTON: 'Cancel upload',
  CANCEL_CLOSE_BUTTON: 'Continue upload',
} as const;

export const IdUploadResultMessages = {
  // Used when no photo failed. Otherwise the same count appears beside SUCCESSFUL_UPLOADS, next to
  // the number of failures.
  SUCCESS: (count: number) => `${formatCount(count)} photos were successfully uploaded`,
  FAILURE: 'An error occurred during the upload process',
  SUCCESSFUL_UPLOADS: 'Successful uploads',
  FAILED_UPLOADS: 'Failed uploads',
  DOWNLOAD_REPORT: 'Download report',
  DOWNLOAD_ERROR: 'Failed to download error report',
  CANCEL: 'Cancel',
} as const;
