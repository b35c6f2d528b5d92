/*
 * Holds the texts of the report form, the moderation pages and the direct messages page. Texts
 * with a variable part are functions, so callers pass the value instead of joining strings.
 */
import { pluralize } from '#ui/text/format-count.ts';

export const ReportFormMessages = {
  TITLE: 'Report content',
  QUESTION: 'I would like to report this content. I am concerned that it is:',
  SEND: 'Send Report',
  CANCEL: 'Cancel',
  SENT: 'Report Sent!',
  FAILED: 'an error occurred while sending your report',
  UNSAVED: 'You have unsaved changes. Are you sure you want to leave?',
} as const;

/**
 * `POSTED_BY` and `BY` carry their own spaces at both ends, because their users join them directly
 * to the neighboring words.
 */
export const ModerationMessages = {
  REPORTED_FAILED: 'The list of reported content could not be loaded',
  STATS_FAILED: 'The counts could not be loaded',
  FILTER: 'Filter',
  NO_COUNT: '--',
  // Expects a phrase that fits in mid-sentence, such as "published content".
  NO_RESULTS: (content: string) => `There is currently no ${content} in your sorla.`,
  CANNOT_OPEN: 'unable to open this content',
  POSTED_BY: ' posted by: ',
  BY: ' by: ',
  AUTOMATIC: 'Automatic moderation',
  REASON: (reason: string) => `Reason: ${reason}`,
  WORDS: (words: string) => `Flagged words: ${words}`,
  // The index counts from zero and the label from one, so index 0 reads "Picture [1]".
  PICTURE: (index: number) => `Picture [${index + 1}]`,
  REVIEW_PICTURES: 'Review flagged pictures',
  MORE: '...More',
  VIEW: 'View',
  VIEW_AND_RESOLVE: 'View & resolve',
  WHOLE_HISTORY: (count: number) => `Show all ${count} entries`,
  SHORT_HISTORY: 'Show less',
} as const;

export const DirectMessagesMessages = {
  SEARCH: 'Search Messages by person',
  SHOWING: (count: number) => `Showing ${pluralize(count, 'result', 'results')}`,
  LOAD_FAILED: 'The conversations could not be loaded',
  NONE: 'No conversations yet',
  NONE_HINT: 'Direct messages between people in your sorla appear here.',
  NO_MATCH: 'No conversations found',
  NO_MATCH_HINT: 'Check the spelling, or try another name.',
} as const;
