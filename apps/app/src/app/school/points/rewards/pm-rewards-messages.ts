/**
 * Holds the texts of the rewards page and of the reward editor, one constant for each. Texts that
 * mention a certain reward are functions.
 */
export const PmRewardsMessages = {
  COLUMN_LABEL_NAME: 'Name',
  COLUMN_LABEL_STATUS: 'Active',
  COLUMN_LABEL_EDIT: 'Edit',
  BUTTON_LABEL_NEW_REWARD: 'Create reward',
  EMPTY_STATE_TITLE: 'No results found',
  EMPTY_STATE_SUBTITLE: "You haven't created any rewards yet",
  LOAD_ERROR: 'Failed to fetch reward types',
  STATUS_ERROR: 'Failed to update reward status',
  // `isActive` is the state after the change: 'Pencil' and false give "Successfully set Pencil to
  // inactive".
  STATUS_SUCCESS: (name: string, isActive: boolean) =>
    `Successfully set ${name} to ${isActive ? 'active' : 'inactive'}`,
} as const;

/**
 * `SUCCESS` and `ERROR` have the same three keys, one for each operation of the editor, and are
 * handed over together as its outcome texts.
 */
export const PmRewardsEditMessages = {
  MODAL_TITLE_NEW: 'Create Reward',
  MODAL_TITLE_EXISTING: 'Edit Reward',
  BUTTON_LABEL_DELETE: 'Delete',
  FIELD_LABEL_NAME: 'Reward name',
  FIELD_LABEL_UUID: 'Unique ID',
  FIELD_LABEL_DESCRIPTION: 'Description (optional)',
  FIELD_LABEL_POINT_COST: 'Point cost',
  DELETE_CONFIRMATION_NEW: 'Are you sure you want to discard this reward type?',
  DELETE_CONFIRMATION_EXISTING: 'Are you sure you want to delete this reward type?',
  // Takes the id because a reward that failed to load has no name to show.
  LOAD_ERROR: (id: number) => `Failed to fetch reward type with id: ${id}`,
  UUID_TAKEN: 'Another reward has this unique ID',
  SUCCESS: {
    create: 'Successfully created new reward. It is active now.',
    update: 'Successfully saved reward details',
    delete: 'Successfully deleted rewarded',
  },
  ERROR: {
    create: 'Failed to create reward type',
    update: 'Failed to update reward type',
    delete: 'Failed to delete reward type',
  },
} as const;
