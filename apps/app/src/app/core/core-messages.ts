export const CoreMessages = {
  PAGE_NOT_LOADED: 'This page could not be loaded. Please check your connection.',
  START_FAILED: 'Sorla could not start. Please check your connection.',
} as const;
