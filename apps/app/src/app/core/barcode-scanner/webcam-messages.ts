export const WebcamMessages = {
  TITLE: 'Scan a code',
  HINT: 'Hold the code in front of the camera.',
  CANCEL: 'Cancel',
  NOT_ALLOWED: 'The camera is blocked. Allow this page to use it in your browser, then try again.',
  NOT_FOUND: 'No camera was found.',
  FAILED: 'The camera cannot be used. Another program may be using it.',
} as const;
