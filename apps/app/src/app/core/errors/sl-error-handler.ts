import { type ErrorHandler, inject } from '@angular/core';
import { Monitoring } from '#platform/monitoring';
import { SystemAlertSnackBarService } from '#ui/alert';
import { CoreMessages } from '../core-messages.ts';
import { ServerError } from './server-error.ts';
import { failureReason } from '#app/core/failure';

/** Tells the user of every failure that no feature has dealt with. */
export class SlErrorHandler implements ErrorHandler {
  private readonly monitoring = inject(Monitoring);
  private readonly snackBar = inject(SystemAlertSnackBarService);

  handleError(error: unknown): void {
    if (error instanceof ServerError || isLayoutNotice(error)) return;
    this.monitoring.capture(error, { isUnhandled: true });
    this.snackBar.error(failureReason(error) ?? CoreMessages.UNKNOWN_ERROR);
  }
}

/** A browser tells so that elements took another frame to find their sizes, which is no failure. */
function isLayoutNotice(error: unknown): boolean {
  const cause = error instanceof Error ? error.cause : undefined;
  return cause instanceof ErrorEvent && cause.message.startsWith('ResizeObserver loop');
}
