/*
 * Opens the dialog for a new challenge over the full screen and closes it after five seconds.
 * Callers get no promise: a failed import or an error while opening goes to the failure service.
 */
import { Service, inject } from '@angular/core';
import { FailureService } from '#ui/failure/failure-service.ts';
import { SlModalService } from '#ui/modal/sl-modal-service.ts';
import type { ChallengeCreated } from './challenge-success-dialog.ts';

const HANG_TIME = 5000;

/** Announces a new challenge, above the page that opens next. */
@Service()
export class ChallengeSuccessDialogService {
  private readonly failures = inject(FailureService);
  private readonly modals = inject(SlModalService);

  open(data: ChallengeCreated): void {
    // Loaded on demand, which works because the import above is for a type only.
    import('./challenge-success-dialog.ts')
      .then(({ ChallengeSuccessDialog }) => {
        const modal = this.modals.openComponent(ChallengeSuccessDialog, {
          full: true,
          animation: 'fade',
          backgroundColor: 'rgba(28, 47, 89, 0.95)',
          data,
        });
        setTimeout(() => modal.close(), HANG_TIME);
      })
      .catch(this.failures.report);
  }
}
