export const ContentCardsMessages = {
  VIEW_CONTENT: 'View Content',
  UNAVAILABLE: 'Content Unavailable',
  UNAVAILABLE_HINT: 'It was deleted, or it is not shared with you.',
  LOAD_FAILED: 'The content could not be loaded',
  PINNED: 'Pinned',
  POSTED_IN: 'Posted in ',
  MORE: '...More',
  MORE_PICTURES: (count: number) => `+${count}`,
  VIEW_LIKES: 'View Likes',
  COMMENTS: (count: string) => `${count} ${count === '1' ? 'comment' : 'comments'}`,
  VIEW_ALL_COMMENTS: (count: string) => `View all ${count} comments`,
} as const;
