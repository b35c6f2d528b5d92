import { FailureMessages } from '#ui/failure/failure-messages.ts';
import { formatCount } from '#ui/text/format-count.ts';

export const BehaviorImportMessages = {
  TITLE: 'Import Behaviors',
  SUBTITLE: 'Upload your file with the list of behaviors',
  COLUMNS: 'Each row needs a student ID or an email address, and may have a count.',
  HELP_LINK: 'Click here',
  HELP: 'to see how to format your file',
  IMPORT: 'Import',
  OTHER_FILE: 'Choose another file',
  IMPORTING: 'Importing…',
  FILE_PARSE_ERROR_MSG: 'There was an error processing your file:',
  PARTLY_DONE: (count: number) =>
    `At least ${formatCount(count)} records were created before it stopped.`,
  TRY_AGAIN: FailureMessages.TRY_AGAIN,
  TOTAL_CREATED: 'Total Behaviors Created',
  TOTAL_SKIPPED: 'Total Users Skipped',
  INVALID_EMAIL: 'Invalid email',
  INVALID_COUNT: 'Invalid count',
  MISSING_ID: 'Missing student ID or email',
} as const;
