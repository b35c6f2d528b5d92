export const OpenSorlaMessages = {
  HEADING: (sorlaName: string) => `${sorlaName} is open now`,
  MESSAGE:
    'You opened it in another tab or on another device. Until you go on there, nothing can be loaded or saved here. Your drafts are kept.',
  GO: 'Go on there',
  STAY: 'Stay here',
} as const;
