/*
 * Holds the texts for archiving people, used by the selector form and the dashboard.
 */
import { pluralize } from '#ui/text/format-count.ts';
import { MOST_NAMES, joinLabels } from '#ui/text/join-labels.ts';

export const ArchiveMessages = {
  TITLE: 'Archive people',
  ARCHIVE: 'Archive',
  DONE: 'archived',
  FAILED: 'Archiving could not be completed',
  // The form passes the number of chosen people, before it is known whether some will be refused.
  WARNING: (count: number) =>
    `You are about to archive ${pluralize(count, 'person', 'people')}. This action CANNOT be undone.`,
  NAMES: (names: readonly string[]) => joinLabels(names, MOST_NAMES),
  STARTED_HEADING: 'Archiving Started',
  STARTED_MESSAGE: 'Archiving will start shortly, this may take a while',
  SUCCESS_HEADING: 'Success',
  SUCCESS_MESSAGE: 'Archiving complete',
  REFUSED: 'You may not archive this person, or they are archived already',
} as const;
