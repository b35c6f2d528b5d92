import { SisSyncErrorType } from '#domain/sis/sis-type.ts';

/**
 * The question to the owner about a sync that was held back, and the message after its approval.
 */
export const SisSyncAlerts = {
  [SisSyncErrorType.MASS_DELETE]: {
    title: 'SIS roster sync alert',
    description:
      'More than 50% of users are about to be deleted during this sync. Would you like to proceed or skip this sync until the next scheduled sync?',
    success: 'Queued sync, please wait for deletion.',
  },
} as const;

export const SisSyncAlertMessages = {
  PROCEED: 'Proceed',
  SKIP: 'Skip',
  NOTHING_WAITS: 'No roster sync waits for a decision any more',
  OTHER_SORLA: 'Another Sorla is open now. Switch to the one whose sync waits, and try again.',
  FAILED: 'The roster sync could not be decided upon',
} as const;
