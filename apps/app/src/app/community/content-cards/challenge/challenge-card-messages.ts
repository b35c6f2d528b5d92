/*
 * Holds the texts of the challenge cards; the ones that depend on a value are functions.
 */
import { pluralize } from '#ui/text/format-count.ts';

export const ChallengeCardMessages = {
  CHALLENGE: 'CHALLENGE',
  DUE_DATE: 'DUE DATE: ',
  OVER: 'This challenge is over.',
  RESPONDED: 'You responded',
  READY: 'Ready to do this?',
  START: "Let's do it!",
  RESPONSES: 'Responses',
  RESPONSE_COUNT: (count: number) => pluralize(count, 'response', 'responses'),
  // An empty text would leave a space at the end, so "Ann" and "" give "Response of Ann".
  RESPONSE_OF: (name: string, text: string) => `Response of ${name} ${text}`.trimEnd(),
  NO_RESPONSES: 'No responses yet',
  NO_RESPONSES_HINT: 'They appear here as soon as somebody has answered.',
  PREVIOUS: 'Previous',
  NEXT: 'Next response',
  SEE_RESPONSES: 'See responses',
  MORE: '...More',
  SEE_MORE: 'See More',
} as const;
