/**
 * Holds the fixed texts of the people selector, typed as literals.
 */
export const PeopleSelectorMessages = {
  MISSING_PAGE_DATA: 'Missing required page data',
  STORE_ERROR: 'Failed to store session data.',
  LOAD_ERROR: 'Failed to load session data.',
  REMOVE_ERROR: 'Failed to remove session data.',
  SELECT: 'Select',
} as const;
