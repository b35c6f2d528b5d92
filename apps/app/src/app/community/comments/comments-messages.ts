/*
 * Holds the texts of the comment section in one constant, with functions for those that contain a
 * count or a name.
 */
import { pluralize } from '#ui/text/format-count.ts';

export const CommentsMessages = {
  COMMENTS: 'Comments',
  // Passes both forms of the noun, so callers give only the number and need no case for a single
  // comment.
  VIEW_PREVIOUS: (count: number) =>
    `View ${pluralize(count, 'previous comment', 'previous comments')}`,
  LOAD_FAILED: 'The previous comments could not be loaded',
  NONE: 'No comments yet',
  PLACEHOLDER: 'Add a comment...',
  REPLY_PLACEHOLDER: 'Add a reply...',
  POST: 'Post',
  REPLY: 'Reply',
  REPLYING_TO: (name: string) => `Replying to ${name}`,
  CANCEL: 'Cancel',
  CLEAR: 'Clear comment',
  POST_SUCCESS: 'Comment posted',
  DELETE_SUCCESS: 'Comment deleted',
  MAY_BE_POSTED: 'This may have been posted',
  POST_FAILED: 'Your comment could not be posted',
  DELETED: 'This comment was deleted.',
  DELETE: 'Delete',
  REPORT: 'Report',
  RESOLVE: 'Resolve',
  OPTIONS: 'Comment options',
  MORE: '...More',
} as const;
