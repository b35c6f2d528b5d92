export const OpenSorlaMessages = {
  HEADING: (sorlaName: string) => `${sorlaName} is open now`,
  MESSAGE:
    'You opened it on another device. Until you go on there, nothing can be loaded or saved in this window. Your drafts are kept.',
  GO: 'Go on there',
  STAY: 'Stay here',
} as const;
