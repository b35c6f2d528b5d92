/**
 * Collects the texts of the filter button and its layers as readonly literals.
 */
export const FiltersFormMessages = {
  BUTTON_LABEL_FILTERS: 'Filters',
  BUTTON_RESET_FILTERS: 'Reset filters',
  BUTTON_APPLY_FILTERS: 'Apply filters',
  BUTTON_UNSELECT_ALL: 'Unselect all',
  BUTTON_UNSELECT: 'Unselect',
  BUTTON_DONE: 'Done',
  ERROR_USER_LISTS: 'Error fetching user lists',
} as const;
