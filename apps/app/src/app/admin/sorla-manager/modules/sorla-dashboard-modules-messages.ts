/**
 * Holds the texts of the module switches, including the messages for failed loads and saves.
 */
export const SorlaDashboardModulesMessages = {
  TITLE: 'Modules',
  ENABLED: 'Enabled',
  DISABLED: 'Disabled',
  READ_ONLY: 'Modules are part of your plan. Ask us to change them.',
  LOAD_ERROR: 'Failed to load Sorla module states',
  SAVE_ERROR: 'Failed to save Sorla module states',
} as const;
