/**
 * Holds the words that the refresh controls and the notices show.
 */
export const AutoRefreshMessages = {
  AUTO_REFRESH: 'Auto refresh',
  ENABLED: 'Auto refresh enabled',
  DISABLED: 'Auto refresh disabled',
  REFRESH: 'Refresh dashboard',
} as const;
