export const LinkOpenerMessages = {
  LOAD_ERROR: 'Sorry we cannot open that page.',
} as const;
