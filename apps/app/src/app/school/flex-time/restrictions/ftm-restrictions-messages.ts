/**
 * Holds the texts of the restrictions page: the headers, the empty state of the groups, and the
 * notices that the group editor shows after a group was created, updated or deleted.
 */
export const FtmRestrictionsMessages = {
  CREATE_PARTY_GROUP: 'Create party group',
  NO_PARTY_GROUP_HEADER: 'No Party Groups',
  NO_PARTY_GROUP_TOOLTIP:
    'Allows you to create a group of users that are not allowed to be registered/assigned to the same activity',
  NO_PARTY_GROUP_EMPTY_STATE_TITLE: 'No groups found',
  NO_PARTY_GROUP_EMPTY_STATE_SUBTITLE: 'No party groups will be visible here once they are created',
  NO_PARTY_GROUP_EMPTY_STATE_BUTTON: 'Create new',
  REGISTRATION_LIST_HEADER: 'No Registration List',
  CREATED: 'No party group created',
  UPDATED: 'No party group updated',
  DELETED: 'No party group deleted',
} as const;
