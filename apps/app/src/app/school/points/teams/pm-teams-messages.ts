/**
 * Supplies the wording for listing and editing teams. `SUCCESS` and `ERROR` have the same keys,
 * `create`, `update` and `delete`, because the editor hands both to its CRUD helper. Separate
 * questions cover discarding an unsaved team and deleting a stored one.
 */
export const PmTeamsMessages = {
  BUTTON_LABEL_NEW_TEAM: 'Create team',
  TITLE_NEW: 'Create Team',
  TITLE_EXISTING: 'Edit Team',
  FIELD_LABEL_NAME: 'Team name',
  FIELD_LABEL_COLOR: 'Team color',
  BUTTON_LABEL_DELETE: 'Delete',
  BUTTON_LABEL_VIEW: 'View members',
  DELETE_CONFIRMATION_NEW: 'Are you sure you want to discard this new school team?',
  DELETE_CONFIRMATION_EXISTING: 'Are you sure you want to delete this school team?',
  LOAD_ERROR: (id: number) => `Failed to fetch school team with the id: ${id}`,
  SUCCESS: {
    create: 'Successfully created new school team',
    update: 'Successfully updated school team',
    delete: 'Successfully deleted school team',
  },
  ERROR: {
    create: 'Failed to create school team',
    update: 'Failed to update school team',
    delete: 'Failed to delete school team',
  },
} as const;
