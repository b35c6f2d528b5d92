/*
 * Gives the wording of the publish, unpublish, pin, email and commenting controls and of the
 * notices for failed steps. Most entries are plain strings; the two that depend on a count are
 * functions and share one helper, so that they treat the singular alike.
 */
import { pluralize } from '#ui/text/format-count.ts';

/**
 * Picks the singular or the plural by the count, so 3 gives "3 days".
 */
const days = (count: number) => pluralize(count, 'day', 'days');

export const PublishingMessages = {
  PUBLISH_DATE: 'Publish date',
  PUBLISH_TIME: 'Publish time',
  PUBLISH_HINT: 'Leave empty to publish now',
  UNPUBLISH_DATE: 'Unpublish date',
  UNPUBLISH_TIME: 'Unpublish time',
  UNPUBLISH_HINT: '(this will remove the content from the feed)',
  UNPUBLISH_TOO_EARLY: 'This must be after the publish date',

  PIN: 'Pin this post?',
  PIN_HINT:
    'This will stick this piece of content to the top of the feed for the selected number of days.',
  PIN_FOR: 'For',
  PIN_DAYS: days,
  // Adds one word to the helper's result: 3 gives "3 days remaining".
  PIN_REMAINING: (count: number) => `${days(count)} remaining`,

  EMAIL: 'Send as email?',
  EMAIL_HINT:
    'If this content is scheduled to be published at a later date the email will not be sent until then.',
  EMAIL_ROLES: 'Send email to specific roles only?',
  UNREGISTERED: 'Include unregistered',
  UNREGISTERED_HINT: 'Send content email to unregistered (never logged in) users as well.',

  COMMENT_ROLES: 'Which roles are allowed to comment?',
  ROLES_FAILED: 'The roles could not be loaded',
  PLACE_FAILED: 'The content could not be published',
  COMMENT_ROLES_FAILED: 'The content was published, but who may comment could not be saved',
} as const;
