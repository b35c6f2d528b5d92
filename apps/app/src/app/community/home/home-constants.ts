/** The segments of Home and its tabs. */
export const HomeRoute = {
  ROOT: 'home',
  FEED: 'feed',
  CHALLENGES: 'challenges',
  POLLS: 'polls',
  MY_CONTENT: 'my-content',
  MODERATION: 'moderation',
  MODERATION_REPORTS: 'reports',
  MODERATION_DIRECT_MESSAGES: 'direct-messages',
  FILES: 'files',
  GALLERY: 'gallery',
  PROGRAMS: 'programs',
} as const;

/**
 * The texts of Home's pages, also used as the titles of its routes. The templates read them
 * through a field of each component.
 */
export const HomeConstants = {
  FEED: 'Feed',
  POLLS: 'Polls',
  MY_CONTENT: 'My content',
  FILES: 'Files',
  ADD: 'Add post',
  ALERT: 'Alert',
  PHOTO_GALLERY: 'Photo to gallery',
  FEED_EMPTY: "You haven't posted anything yet",
  FEED_EMPTY_HINT: 'Add a post to share with your Sorla',
  MODULE_OFF: 'The community module is off',
  MODULE_OFF_HINT: 'This Sorla has no feed. An owner can turn it on in the settings.',
  POLLS_EMPTY: 'No polls have been added yet',
  POLLS_EMPTY_HINT: 'Add a poll to share with your Sorla',
  UPCOMING: 'Upcoming',
  HISTORY: 'History',
  OWN_CONTENT_EMPTY: "You haven't posted anything yet.",
  // A function, because the name stands inside the sentence. The list of a person's content calls
  // it for someone else, and uses OWN_CONTENT_EMPTY for the user.
  CONTENT_EMPTY: (name: string) => `${name} hasn't posted anything yet.`,
} as const;
