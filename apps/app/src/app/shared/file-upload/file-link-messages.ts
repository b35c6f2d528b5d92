/**
 * Texts for the file link, with the file's name in quotes.
 */
export const FileLinkMessages = {
  OPEN: 'Open',
  DOWNLOADING: (name: string) => `Downloading "${name}"`,
  CANCEL_DOWNLOAD: 'Cancel download',
  DOWNLOAD_FAILED: 'The download failed. Press the file to try again.',
} as const;
