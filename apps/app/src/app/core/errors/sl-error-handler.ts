import { type ErrorHandler, inject } from '@angular/core';
import { Monitoring } from '#platform/monitoring/monitoring.ts';
import { SystemAlertSnackBarService } from '#ui/alert/system-alert-snack-bar-service.ts';
import { FailureMessages } from '#ui/failure/failure-messages.ts';
import { ServerError } from '#ui/failure/server-error.ts';
import { failureReason } from '#ui/failure/failure-reason.ts';

/** Reports and shows every error that no feature has handled. */
export class SlErrorHandler implements ErrorHandler {
  private readonly snackBar = inject(SystemAlertSnackBarService);
  private readonly monitoring = inject(Monitoring);

  handleError(error: unknown): void {
    if (error instanceof ServerError || isLayoutNotice(error)) return;
    this.monitoring.capture(error, { isUnhandled: true });
    this.snackBar.error(failureReason(error) ?? FailureMessages.UNKNOWN_ERROR);
  }
}

/** Browsers report this error when a layout needs another frame to settle. It is harmless. */
function isLayoutNotice(error: unknown): boolean {
  const cause = error instanceof Error ? error.cause : undefined;
  return cause instanceof ErrorEvent && cause.message.startsWith('ResizeObserver loop');
}
