/*
 * Holds the user-facing text of the people selector as constant objects, one for each part of the
 * screen. Fixed text is a plain string, and text that depends on a name, an ID or a count is a
 * function that builds it on each call. Because of `as const`, the type of each plain entry is its
 * exact wording, and assigning to an entry is a type error, though nothing is frozen at run time.
 */
import { formatCount } from '#ui/text/format-count.ts';
import { MOST_NAMES, joinLabels } from '#ui/text/join-labels.ts';

export const PeopleSelectorMessages = {
  MISSING_PAGE_DATA: 'Missing required page data',
  STORE_ERROR: 'Failed to store session data.',
  LOAD_ERROR: 'Failed to load session data.',
  REMOVE_ERROR: 'Failed to remove session data.',
  SELECT: 'Select',
  ARCHIVED: 'Archived',
  CONFIRM: 'Confirm',
  CANCEL: 'Cancel',
  SUBMIT_ERROR: 'Something went wrong when trying to make the request',
  EXPORT_ERROR: 'Failed to export data',
} as const;

export const PeopleSelectorOverlayMessages = {
  ACTION_LABEL: 'Action',
  BUTTON_LABEL_EXPORT: 'Export list',
  BUTTON_LABEL_BACK: 'Back',
} as const;

export const PeopleSelectorSearchMessages = {
  TITLE: 'Search People',
  FILE_TITLE: 'Search people by file',
  LABEL_SEARCH: 'Name, ID or Email',
  LABEL_BARCODE_SEARCH: 'Search by barcode',
  HINT_BARCODE_SEARCH: 'Scan a card, or type an ID and press Enter',
  LABEL_FILTER: 'Filter your audience',
  BUTTON_SEARCH: 'Apply filters',
  BUTTON_UPLOAD: 'Upload file',
  BUTTON_SCAN: 'Barcode scanner',
  BUTTON_CAMERA: 'Scan with camera',
  BUTTON_UPLOAD_MOBILE: 'Upload',
  BUTTON_SCAN_MOBILE: 'Scanner',
  BUTTON_CAMERA_MOBILE: 'Camera',
  // The number in parentheses counts the whole array, so it doesn't depend on how many labels
  // `joinLabels` writes out.
  NOT_FOUND: (rows: readonly string[]) =>
    `Not found from your file (${formatCount(rows.length)}): ${joinLabels(rows, MOST_NAMES)}`,
  SHARED_NAMES: (names: readonly string[]) =>
    `More than one person has this name: ${joinLabels(names, MOST_NAMES)}`,
  BUTTON_CLEAR_FILE: (name: string) => `Remove ${name}`,
  FILTER_GROUPS: 'Group',
  // The plural is made by adding "s" to the lower-cased label: "User list" gives "No user lists
  // found". A new filter label has to form its plural this way.
  NONE_FOUND: (filter: string) => `No ${filter.toLowerCase()}s found`,
  FILTER_LISTS: 'User list',
  FILTER_GRADES: 'Grade',
  FILTER_ROLES: 'Role',
  FILE_TYPE_ERROR: 'Please upload an Excel (.xlsx) or a Comma-separated Values (.csv) file',
  ROW_ERROR: 'Missing an email, studentId, name or first name and last name field',
  QR_ERROR: 'Failed to read QR string',
  CAMERA_ERROR: 'Something went wrong when trying to access the camera.',
  SAME_ID: 'Please wait before scanning the same id again',
  LOOKUP_ERROR: (id: string) => `Could not look up ID ${id}`,
  NOBODY: (id: string) => `No person found for ID: ${id}`,
  SEVERAL: (id: string) => `Several people have the ID ${id}. Search for it and choose one.`,
  // A missing or empty status leaves out the colon too: "Ada can't be selected", but "Ada can't be
  // selected: Archived" with one.
  NOT_SELECTABLE: (name: string, status?: string) =>
    `${name} can't be selected${status ? `: ${status}` : ''}`,
} as const;

export const PeopleSelectorTableMessages = {
  COLUMN_MOBILE: 'Select / Deselect All',
  COLUMN_NAME: 'Name',
  COLUMN_STUDENT_ID: 'ID Number',
  COLUMN_SCHOOL: 'School',
  COLUMN_GRADE: 'Grade',
  COLUMN_STATUS: 'Status',
  COLUMN_EMAIL: 'Email',
  COLUMN_TEACHER_TYPE: 'Teacher Type',
  MOBILE_STUDENT_ID: 'ID number:',
  MOBILE_GRADE: 'Grade:',
  NO_CONTENT_PLACEHOLDER: 'N/A',
  START_SEARCH_TITLE: 'Start your search',
  START_SEARCH_SUBTITLE: 'Use keyword search or use precise filters',
  NO_RESULTS_TITLE: 'No results found',
  NO_RESULTS_SUBTITLE: 'No results found that match your search criteria, please try again.',
  ERROR_TITLE: 'The people could not be loaded',
  CLEAR_SELECTION: 'Clear selection',
  // The name makes the label differ from row to row, as in "Select Ben", which the tests use to
  // find the control.
  SELECT: (name: string) => `Select ${name}`,
  DESELECT: 'Deselect',
  SELECTED: (count: number) => `${formatCount(count)} selected`,
  NOBODY_SELECTED: 'The people you select appear here.',
  // Only exactly 1 gets the singular sentence. A limit of 5 gives "You can select up to 5 people".
  MAX_SELECTION: (most: number) =>
    most === 1 ? 'You can select one person' : `You can select up to ${formatCount(most)} people`,
} as const;
