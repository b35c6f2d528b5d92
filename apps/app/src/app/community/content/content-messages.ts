export const ContentMessages = {
  LIKE: 'Like',
  LIKES: 'Likes',
  UNLIKE: 'Unlike',
  LIKE_LABEL: (count: string) => `Like (${count})`,
  LIKE_FAILED: 'Your like could not be saved',
  UNLIKE_FAILED: 'Your like could not be removed',
  OPTIONS: 'Options',
  EMAIL_FAILED: 'Unable to send email at this time. Please try again later.',
  RESOLVED: 'Content Resolved!',
  RESOLVE_FAILED: 'an error occurred while resolving, please try again.',
} as const;
