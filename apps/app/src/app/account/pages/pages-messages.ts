export const PageViewMessages = {
  NOT_FOUND: 'Not Found',
  LOAD_FAILED: 'Could not load this page.',
} as const;

export const AboutUsMessages = {
  TITLE: 'About Sorla',
  VERSION: 'You are running Sorla version',
  PLATFORM: 'on',
  MESSAGING: 'Messaging strategy is',
  CONTACT: 'Have questions or feedback? We’d love to hear from you! Reach out to us at',
  PRIVACY: 'Privacy Policy:',
  TERMS: 'Terms:',
} as const;
