/**
 * Holds the English texts of the selects; `as const` narrows them to literals, so replaceable
 * defaults need `input<string>`.
 */
export const FormSelectMessages = {
  LOADING: 'Loading...',
  NO_RESULTS: 'No results found',
  LOAD_ERROR: 'The options could not be loaded.',
  SEARCH: 'Search',
  CLEAR: 'Clear',
  REMOVE: 'Remove',
  MORE: 'more',
  DONE: 'Done',
  CANCEL: 'Cancel',
  DELETED: 'Deleted or inactive',
  UNSELECT: 'Unselect',
  UNSELECT_ALL: 'Unselect all',
} as const;
