/**
 * Texts for changing and searching Sorlas. SWITCHED_SORLA ends with a space because the name
 * follows.
 */
export const SorlaSwitcherMessages = {
  SWITCH_SORLA: 'Switch Sorla',
  SWITCHED_SORLA: 'Successfully switched to ',
  CHOOSE_SORLA: 'Choose a Sorla',
  SEARCH: 'Search all Sorlas',
  SEARCH_HINT: 'Type a part of its name',
  SEARCH_EMPTY: 'No Sorla has this name',
  SEARCH_FAILED: 'Failed to search for Sorlas',
} as const;
