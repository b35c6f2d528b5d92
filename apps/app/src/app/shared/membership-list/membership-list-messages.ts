/**
 * Collects the texts for the membership list table, the edit and image dialogs, the members form
 * and the members view, one constant for each. Entries that depend on a list's name or a picture's
 * position are functions, so callers must call them rather than display them directly.
 */
export const MembershipListTableMessages = {
  COLUMN_NAME: 'Name',
  COLUMN_ACTIONS: 'Members',
  COLUMN_DENIED_PASSES: 'Denied',
  COLUMN_DENIED_PASSES_TOOLTIP: 'Last 30 Days',
  BUTTON_LABEL_ADD: 'Add',
  BUTTON_LABEL_MANAGE: 'Manage',
  BUTTON_LABEL_REMOVE_ALL: 'Remove all',
  BUTTON_LABEL_EDIT: 'Edit',
  LABEL_ACTIVE: 'Active',
  LIST_NAME_PLACEHOLDER: 'Unnamed List',
  EMPTY_STATE_TITLE: 'No lists found',
  EMPTY_STATE_SUBTITLE: 'Create a new list to get started',
  LOAD_ERROR: 'Error fetching lists data',
  UPDATE_ERROR: (name: string) => `Failed to update ${name}`,
  STATUS_ACTIVE: 'Status changed to active',
  STATUS_INACTIVE: 'Status changed to inactive',
  STATUS_ERROR: 'Failed to update status',
  REMOVE_ALL_HEADING: 'Remove all members',
  // The name is inserted as given, so an unnamed list needs a placeholder from the caller.
  REMOVE_ALL_QUESTION: (name: string) =>
    `Are you sure you want to remove all the members from ${name}?`,
  REMOVE_ALL_CONFIRM: 'Confirm',
  REMOVE_ALL_SUCCESS: 'Successfully removed all members',
  REMOVE_ALL_ERROR: 'Failed to remove all members',
  EDIT_SUCCESS: 'Successfully updated list',
  DELETE_SUCCESS: 'Successfully deleted list',
} as const;

export const MembershipListEditMessages = {
  TITLE: 'Edit',
  BUTTON_LABEL_CREATE: 'Create',
  BUTTON_LABEL_SAVE: 'Save',
  BUTTON_LABEL_DELETE: 'Delete',
  BUTTON_LABEL_CANCEL: 'Cancel',
  FIELD_LABEL_NAME: 'Name',
  FIELD_LABEL_COLOR: 'Color',
  FIELD_LABEL_IMAGE: 'Select an image',
  FIELD_LABEL_PRIORITY: 'Priority (optional)',
  FIELD_LABEL_PRIORITY_HINT:
    'Position the sticker further up/down the list. 0 represents the highest priority',
  // For a list called Star this gives "Are you sure you want to delete Star?".
  DELETE_QUESTION: (name: string) => `Are you sure you want to delete ${name}?`,
  LOAD_ERROR: 'Failed to fetch the list',
  SAVE_ERROR: 'Failed to save the list',
  DELETE_ERROR: 'Failed to delete the list',
} as const;

export const MembershipListImageEditMessages = {
  BUTTON_LABEL_CANCEL: 'Cancel',
  TITLE: 'Select Image',
  BUTTON_LABEL_SAVE: 'Select',
  UPLOAD: 'Upload Your Own',
  // The number is shown unchanged: position 1 gives "Sticker 1", so a caller that counts from 0
  // has to add 1.
  PRESET: (position: number) => `Sticker ${position}`,
  PRESETS_ERROR: 'Something went wrong trying to fetch sticker images',
} as const;

/**
 * `ADD` and `REMOVE` are handed over whole as the `text` of a people selector page, so their keys
 * have to keep the shape which that page expects. `ADDITIONAL_TEACHER` is set as a person's
 * `teacherType` in teacher lists.
 */
export const MembersFormMessages = {
  ADD: { title: 'Add people', submit: 'Add', done: 'added', failed: 'Failed to add to the list' },
  REMOVE: {
    title: 'Members',
    submit: 'Remove',
    done: 'removed',
    failed: 'Failed to remove from the list',
  },
  NOT_ALLOWED: 'This person cannot be on this list',
  ADDITIONAL_TEACHER: 'Additional',
} as const;

export const ViewMembersMessages = {
  TITLE: 'View Members',
  EXPORT: 'Export list',
  EMPTY: 'No one has been added to this list yet.',
  LOAD_ERROR: 'Failed to fetch the members',
  EXPORT_ERROR: 'Failed to export the list',
} as const;
