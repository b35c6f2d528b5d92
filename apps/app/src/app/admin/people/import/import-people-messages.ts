/*
 * Holds the wording of the people import: the steps of the overlay, its options, and the problems
 * found in single rows. Texts that depend on a count are functions, which leave number formatting
 * to `formatCount` and `pluralize`. `FILE_PARSE_ERROR_MSG` ends with a colon and a space because
 * the overlay appends the reason to it.
 */
import { FailureMessages } from '#ui/failure/failure-messages.ts';
import { formatCount, pluralize } from '#ui/text/format-count.ts';

export const ImportPeopleMessages = {
  MODAL_TITLE: 'Import People',
  IMPORT_LABEL: 'Import',
  FILE_NAME: 'a spreadsheet',
  FILE_HELP:
    'An .xlsx, .xls or .csv file with one person in each row: their name, and their email or student ID. You can check it before anybody is imported.',
  OTHER_FILE: 'Choose another file',
  LEAVE: 'This import is not finished. Are you sure you want to leave?',

  UPLOAD_PROGRESS_TITLE: 'Upload Progress',
  // The first number is what has been uploaded so far, the second is the whole.
  UPLOADED: (done: number, total: number) =>
    `Uploaded ${formatCount(done)} of ${formatCount(total)}`,
  CANCEL_UPLOAD: 'Cancel Upload',
  CANCELLED: 'The upload was cancelled. People who were already uploaded stay.',

  UPLOAD_SUMMARY_TITLE: 'Upload Summary',
  FILE_PARSE_ERROR_MSG: 'There was an error processing your file: ',
  TRY_AGAIN: FailureMessages.TRY_AGAIN,
  CREATED: 'Created',
  UPDATED: 'Updated',
  SKIPPED: 'Skipped',
  WITHOUT_EMAIL: 'Without email, because somebody else has it',
  NOT_IMPORTED: 'Not imported',

  NOT_INVITED:
    'The people who were added have no invitation yet. Select them in "People" and press "Send invite".',
  OPEN_PEOPLE: 'Open People',

  ARCHIVE_SUMMARY: 'Archive Summary',
  TO_ARCHIVE: (count: number) =>
    `There were ${formatCount(count)} users that were not in the list and are set to be archived.`,
  ARCHIVE_REVIEW_LABEL: 'Review users to be archived',
  ARCHIVE_USERS_LABEL: 'Archive Users',
  KEEP_USERS: "Don't archive",
  GRADE: (grade: string) => `Grade ${grade}`,
  // The verb is part of both forms, because it changes with the noun: "user was" for 1, "users
  // were" for 2.
  ARCHIVED: (count: number) => `${pluralize(count, 'user was', 'users were')} archived.`,
  // Speaks of "them", so it needs the people in question on display. `ArchiveSummaryComponent`
  // uses it only if at least one person was refused, and keeps those people for another try.
  ARCHIVE_REFUSED: (count: number) => `${formatCount(count)} of them could not be archived.`,
  ARCHIVE_ERROR: 'The users could not be archived.',
} as const;

/**
 * The default role is called required because the overlay doesn't submit the rows without one.
 */
export const ImportOptionMessages = {
  DEFAULT_ROLE: 'Default role (required)',
  DEFAULT_ROLE_MISSING: 'Choose the role of those whose row names none.',
  UPDATE_OR_SKIP: 'What to do with people that already exist',
  SKIP: 'Skip people that already exist',
  UPDATE: 'Update fields if they already exist',
  SEND_PIN_EMAILS: 'Send PIN emails',
  ARCHIVE: 'Archive existing users with the default role not on list',
  ARCHIVE_TITLE: 'Archive Users',
  ARCHIVE_QUESTION:
    'Are you sure you want to archive users missing from this list? This action cannot be undone!',
} as const;

/**
 * The example for a birth date puts the year first, since that order can't be misread.
 * `parseCalendarDay` takes other forms too, but reads "3/5/13" as March 5.
 */
export const ImportRowMessages = {
  INVALID_EMAIL: 'Invalid email',
  PARENT_WITHOUT_EMAIL: 'Parents need an email',
  INVALID_PARENT_EMAIL: 'Invalid parent email',
  INVALID_BIRTHDATE: 'Invalid birth date (write it as 2013-03-25)',
  FUTURE_BIRTHDATE: 'Birth date is in the future',
  UNKNOWN_ROLE: 'Unknown role',
} as const;
