/** The titles of the flex-time manager's pages, each with its description. */
export const FtmMessages = {
  RESTRICTIONS: ['Restrictions', 'Manage flex time restrictions'],
  SETTINGS: ['Settings', 'Manage flex time settings'],
} as const;
