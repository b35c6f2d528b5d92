/**
 * Holds the wording of the question whether to go on in the Sorla that was opened elsewhere.
 */
export const OpenSorlaMessages = {
  HEADING: (sorlaName: string) => `${sorlaName} is open now`,
  MESSAGE:
    'It was opened in another tab or on another device, or you can no longer use the Sorla on this page. Until you go on there, nothing can be loaded or saved here. Your drafts are kept.',
  GO: 'Go on there',
  STAY: 'Stay here',
} as const;
