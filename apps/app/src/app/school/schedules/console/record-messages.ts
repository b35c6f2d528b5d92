/** The texts that the pages of terms and schedules share, with the right noun. */
export const recordMessages = (noun: 'term' | 'schedule', capitalized: string) =>
  ({
    EDIT: 'Edit',
    CANCEL: 'Cancel',
    DELETE: 'Delete',
    INVALID: 'Please complete the missing information',
    UNSAVED_CHANGES: 'You will lose any unsaved changes',
    DELETE_QUESTION: `Are you sure you want to delete this ${noun}, this can't be undone!`,
    DISCARD_QUESTION: `Are you sure you want to discard this ${noun}?`,
    FETCH_ERROR: `There was an problem fetching the ${noun}`,
    SUCCEEDED: {
      create: `${capitalized} created`,
      update: `${capitalized} updated`,
      delete: `${capitalized} deleted`,
    },
    FAILED: {
      create: `There was an error creating the ${noun}`,
      update: `There was an error updating the ${noun}`,
      delete: `There was an error deleting the ${noun}`,
    },
  }) as const;

export type RecordMessages = ReturnType<typeof recordMessages>;
