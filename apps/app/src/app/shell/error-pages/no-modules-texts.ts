/**
 * Texts for the greeting page; `GREETING` ends in a space because the name follows directly.
 */
export const NoModulesTexts = {
  GREETING: 'Hi, ',
  SIGNED_IN: 'You are signed in to',
  NOTHING_YET: 'There is nothing for you to do here yet.',
} as const;
