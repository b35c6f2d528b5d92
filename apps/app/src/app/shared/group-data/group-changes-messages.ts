/**
 * Holds the texts that tell the user how a change to a group ended, with `as const` keeping each
 * one a literal type.
 */
export const GroupChangesMessages = {
  CREATED: 'Group Created Successfully!',
  UPDATED: 'Group Updated!',
  JOINED: 'Group joined!',
  REQUESTED: 'Request sent!',
  LEFT: 'You left the group',
  CREATE_FAILED: 'Failed to create group',
  UPDATE_FAILED: 'Failed to update group',
  DELETE_FAILED: 'The group could not be deleted',
  JOIN_FAILED: 'Could not join the group',
  CANCEL_FAILED: 'The request could not be withdrawn',
  LEAVE_FAILED: 'Could not leave the group',
} as const;
