/*
 * Holds the fixed labels of the result dialog and the summary, and builds sentences from a page's
 * own words for its action and result. The builders insert those words as they are, so the words
 * must fit grammatically into each sentence.
 */
import { formatCount, pluralize } from '#ui/text/format-count.ts';

export const PeopleSelectorDialogMessages = {
  DIALOG_TITLE_SUCCESS: 'Success',
  DIALOG_TITLE_ERROR: 'Error',
  BUTTON_LABEL_CLOSE: 'Close',
  BUTTON_LABEL_CONTINUE: 'Check in anyway',
} as const;

export const PeopleSelectorSummaryMessages = {
  COL_LABEL_STATUS: 'Status',
  COL_LABEL_NAME: 'Name',
  COL_LABEL_REASON: 'Reason',
  COL_LABEL_DESCRIPTION: 'Description',
  BUTTON_LABEL_EXPORT: 'Export list',
  BUTTON_LABEL_CONFIRM: 'Confirm',
  BUTTON_LABEL_DONE: 'Done',
  BUTTON_LABEL_CLOSE: 'Close',
  BUTTON_LABEL_SELECT: 'Select all',
  BUTTON_LABEL_CLEAR: 'Clear selection',
  BUTTON_LABEL_BACK: 'Back',
  STATUS: { success: 'Success', error: 'Error' },
  SELECT: (name: string) => `Select ${name}`,
  // The message continues the sentence after the count, so it has to read well after both "person"
  // and "people".
  ERROR_COUNT: (count: number, message: string) =>
    `${pluralize(count, 'person', 'people')} ${message}`,
  CLOSE_HEADING: (count: number) => `${pluralize(count, 'person was', 'people were')} not assigned`,
  CLOSE_MESSAGE: 'Are you sure you want to close the summary without adding anyone?',
} as const;

/** Texts composed of a page's names for its action ("Check in") and its result ("checked in"). */
export const OutcomeMessages = {
  DONE: 'done',
  // Raises only the first letter: "checked in" becomes "Checked in". An empty text stays empty.
  ONE_DONE: (done: string) => done.charAt(0).toUpperCase() + done.slice(1),
  // Has no singular form, so it doesn't suit a count of 1.
  SEVERAL_DONE: (count: number, done: string) => `${formatCount(count)} people ${done}`,
  // Starts in lower case because it follows a count: "checked in" gives "could not be checked in".
  NOT_DONE: (done: string) => `could not be ${done}`,
  DENIED: (action: string) => `${action} denied`,
  ANYWAY: (action: string) => `${action} anyway`,
  SUMMARY: (action: string) => `${action} summary`,
  PICK: (action: string) => `Select the people you want to “${action}”`,
  UNKNOWN: 'Some unknown error has occured while trying to process your request',
} as const;
