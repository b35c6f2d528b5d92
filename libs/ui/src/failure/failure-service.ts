import { Service, inject } from '@angular/core';
import { Monitoring } from '#platform/monitoring';
import { SystemAlertSnackBarService, type SystemAlertSnackbarRef } from '../alert/index.ts';
import { FailureMessages } from './failure-messages.ts';
import { canRetry, withReason } from './failure-reason.ts';
import { ServerError } from './server-error.ts';

/** Where every caught error goes. Use it instead of `console.error`, which monitoring never sees. */
@Service()
export class FailureService {
  private readonly monitoring = inject(Monitoring);
  private readonly snackBar = inject(SystemAlertSnackBarService);
  private readonly reported = new WeakSet<Error>();
  private retryOffer: SystemAlertSnackbarRef | undefined;

  /** Sends the error to monitoring, once, and shows nothing. A bound function: `.catch(report)`. */
  readonly report = (error: unknown): void => {
    if (error instanceof Error) {
      if (error instanceof ServerError || this.reported.has(error)) return;
      this.reported.add(error);
    }
    this.monitoring.capture(error);
  };

  /** Reports the error and shows it in a snackbar, with "Try again" if `retry` could succeed. */
  show(whatFailed: string, error: unknown, retry?: () => unknown): SystemAlertSnackbarRef {
    this.report(error);
    const message = withReason(whatFailed, error);
    if (!retry || !canRetry(error)) return this.snackBar.error(message);
    const action = { label: FailureMessages.TRY_AGAIN, onClick: retry };
    this.retryOffer = this.snackBar.open({ type: 'error', message, action });
    return this.retryOffer;
  }

  /** For a sign-out or a change of Sorla, after which a retry would act for someone or somewhere else. */
  withdrawRetry(): void {
    this.retryOffer?.dismiss();
  }
}
