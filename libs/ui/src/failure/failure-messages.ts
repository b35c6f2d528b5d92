import { NO_CONNECTION } from '../alert/no-connection.ts';

export const FailureMessages = {
  UNKNOWN_ERROR: 'Something went wrong. Please try again later',
  SIGN_IN_EXPIRED: 'Your sign-in has expired. Please sign in again.',
  SIGN_IN: 'Sign in',
  NO_CONNECTION,
  MAY_BE_SAVED:
    'The connection was lost. This may have been saved, so please check before you try again.',
  OTHER_SORLA_OPEN: 'Another of your Sorlas is open now.',
  OTHER_PERSON: 'Somebody else has signed in.',
  NO_PERMISSION: 'You do not have permission to do this.',
  // The backend gives the same answer for what was deleted and for what the user may no longer see.
  GONE: 'This is no longer available.',
  NOT_AVAILABLE: 'This is not available yet.',
  TRY_AGAIN: 'Try again',
} as const;
