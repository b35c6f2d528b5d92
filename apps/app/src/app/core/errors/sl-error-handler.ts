import { type ErrorHandler, inject } from '@angular/core';
import { SystemAlertSnackBarService } from '#ui/alert';
import { FailureMessages, FailureService, ServerError, failureReason } from '#ui/failure';

/** Reports and shows every error that no feature has handled. */
export class SlErrorHandler implements ErrorHandler {
  private readonly snackBar = inject(SystemAlertSnackBarService);
  private readonly failures = inject(FailureService);

  handleError(error: unknown): void {
    if (error instanceof ServerError || isLayoutNotice(error)) return;
    this.failures.report(error);
    this.snackBar.error(failureReason(error) ?? FailureMessages.UNKNOWN_ERROR);
  }
}

/** Browsers raise this when a layout needs another frame to settle. It is harmless. */
function isLayoutNotice(error: unknown): boolean {
  const cause = error instanceof Error ? error.cause : undefined;
  return cause instanceof ErrorEvent && cause.message.startsWith('ResizeObserver loop');
}
