/*
 * Keeps the English texts of the cards and their overlays in one constant object, which components
 * hand to their templates as `messages`. Texts with a variable part are functions. Those that take
 * a string insert it as it is, so the caller formats counts and dates beforehand.
 */
import { formatCount, pluralize } from '#ui/text/format-count.ts';

export const ContentCardsMessages = {
  VIEW_CONTENT: 'View Content',
  UNAVAILABLE: 'Content Unavailable',
  UNAVAILABLE_HINT: 'It was deleted, or it is not shared with you.',
  LOAD_FAILED: 'The content could not be loaded',
  PINNED: 'Pinned',
  BLOCKED: 'Blocked',
  POSTED_IN: 'Posted in ',
  UPLOADED_TO: 'Uploaded to ',
  MORE: '...More',
  MORE_PICTURES: (count: number) => `+${count}`,
  VIEW_LIKES: 'View Likes',
  // The count is already formatted, so the singular is chosen by comparing text: '1' gives "1
  // comment", '0' gives "0 comments".
  COMMENTS: (count: string) => `${count} ${count === '1' ? 'comment' : 'comments'}`,
  VIEW_ALL_COMMENTS: (count: string) => `View all ${count} comments`,

  ANNOUNCEMENT: 'ANNOUNCEMENT',
  TEXT_MESSAGE: 'TEXT MESSAGE',
  GRAPHIC: 'Graphic',
  POINTS: (points: number) => pluralize(points, 'point', 'points'),
  FILE: 'File',
  LINK: 'Link',
  // The leading space belongs to this text, so that an empty name leaves nothing behind the word
  // it follows.
  SHARED_BY: (name: string) => (name ? ` by ${name}` : ''),
  MINI_COMMENTS: (count: number) => pluralize(count, 'Comment', 'Comments'),
  SCHEDULED_FOR: 'Scheduled for ',
  FROM_NOW: ' from now',

  DELETE: 'Delete',
  DELETE_PICTURE: 'Delete picture',
  DELETE_PICTURE_QUESTION:
    'Are you sure you want to delete this picture? This action cannot be undone.',
  DELETE_PICTURE_FAILED: 'Could not delete photo. Try again later.',

  VIDEO_PROCESSING: 'We are still processing your video... check back in a bit...',
  PLAY_VIDEO: 'Play video',
  WATCH_VIDEO: 'Watch the video in a new tab',
  VIDEO_FAILED: 'The video could not be played',

  POLL_CLOSED: 'Poll closed',
  POLL_IS_CLOSED: 'This poll is closed',
  POLL_HAS_CHANGED: 'The choices of this poll have changed. Please choose again.',
  POLL_NO_RIGHT: "Your role can't answer polls",
  POLL_OPEN: 'Open',
  POLL_CLOSES: (date: string) => `Closes ${date}`,
  POLL_SCHEDULED: (date: string) => `Opens ${date}`,
  POLL_UNPUBLISHED: (date: string) => `Unpublished ${date}`,
  POLL_ANSWERED: 'Answered',
  // An unknown count drops the number but keeps the plural word. The no-break space holds number
  // and word on one line: 1 gives "1 Vote", 0 takes "Votes".
  VOTES: (count: number | undefined) =>
    `${count === undefined ? '' : formatCount(count)}\u00a0${count === 1 ? 'Vote' : 'Votes'}`,
  ANSWER_FAILED: 'Your answer could not be saved',

  BIRTHDAYS: 'Birthdays',
  HAPPY_BIRTHDAY: 'Happy birthday',
  MORE_PEOPLE: (count: number) => `... +${formatCount(count)} More`,
  // One person needs a separate sentence, because the verb changes too. Zero takes the plural
  // form.
  CELEBRATING: (count: number) =>
    count === 1
      ? '1 person is celebrating a birthday.'
      : `${formatCount(count)} people are celebrating birthdays.`,
  BIRTHDAYS_FAILED: 'Unable to load people request, please try again.',

  LIKES: 'Likes',
  // An empty title turns the sentence into "Nobody has liked this yet".
  NOBODY_LIKED: (title: string) => `Nobody has liked ${title || 'this yet'}`,
  PICTURES: 'Pictures',
  NO_TAGS: 'Moderation found nothing in this picture.',
  BACK: 'Back',
} as const;
