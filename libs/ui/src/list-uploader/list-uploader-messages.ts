/*
 * Holds the texts of the list import: one object for choosing and checking the file, one for the
 * failed rows and the summary. Entries with a number or a name in them are functions.
 */
import { formatCount, pluralize } from '../text/format-count.ts';

export const ListUploaderMessages = {
  CLOSE_LABEL: 'Close',
  IMPORT_LABEL: 'Import List',
  FIRST_ROW_LABEL: 'First Row Contains Headers',
  FILE_PARSE_ERROR_MSG: "Your file has some issues. Let's resolve them and try again.",
  RESOLVE: (count: number) => `Resolve (${formatCount(count)})`,
  // The total decides between singular and plural: "Showing 1 of 1 row", but "Showing 2 of 2
  // rows".
  SHOWING: (shown: number, total: number) =>
    `Showing ${formatCount(shown)} of ${pluralize(total, 'row', 'rows')}`,

  READING: 'Reading the file',
  UNREADABLE:
    'The file could not be read. Check your connection, and that it is an .xlsx, .xls or .csv file without a password.',
  ROW: 'Row',
  COLUMN: (number: number) => `Column ${number}`,
  NO_FIELD: 'Not imported',
  SCROLL_LEFT: 'Earlier columns',
  SCROLL_RIGHT: 'Further columns',
  ROW_RESOLVED: 'This row can be imported now.',

  NO_ROWS: 'The file has no rows to import.',
  NO_COLUMNS: 'Choose above each column what it holds.',
  // The names are alternatives, and one of these columns is enough. Email and Student ID give
  // "Choose the column for Email or Student ID."
  MISSING_COLUMN: (names: readonly string[]) => `Choose the column for ${names.join(' or ')}.`,
  MISSING_ID: 'Missing student ID or email',
  MISSING_VALUE: (name: string) => `Missing ${name}`,
  // Belongs to the later row; the first one with the value gets no error.
  DUPLICATE: (name: string) => `Same ${name} as an earlier row`,
} as const;

export const UploadErrorMessages = {
  HEADING: (count: number) => `Resolve Errors (${formatCount(count)})`,
  EXPLANATION: 'Choose a row to correct it, or remove these rows and import the rest.',
  REMOVE_ROWS: 'Remove Rows',
  DOWNLOAD_CSV: 'Download csv',
  DOWNLOAD_XLSX: 'Download xlsx',
  DOWNLOAD_ERROR: 'The file with the errors could not be written. Check your connection.',
  // Takes one message or several: row 3 with "Missing Name" and "Missing Count" gives "Row 3:
  // Missing Name, Missing Count". The number is printed as given.
  LINE: (row: number, errors: string | readonly string[]) =>
    `Row ${row}: ${[errors].flat().join(', ')}`,
  ERRORS_COLUMN: 'Errors',

  IMPORTED: 'Imported!',
  DETAILS: 'Here are the details',
  SUCCESS: 'SUCCESS',
  ERRORS: 'ERRORS',
  DOWNLOAD: '(download)',
  NOT_DOWNLOADED: 'The rows with errors are not downloaded. Are you sure you want to leave?',
  DONE: 'Done',
} as const;
