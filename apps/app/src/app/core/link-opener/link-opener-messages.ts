export const LinkOpenerMessages = {
  LOAD_ERROR: 'Sorry we cannot open that page.',
  LEAVE_TITLE: 'Open this link?',
  LEAVE_MESSAGE: (host: string) => `It leads to ${host}, which is not part of Sorla.`,
  OPEN: 'Open link',
  CANCEL: 'Cancel',
} as const;
