import { Service, inject } from '@angular/core';
import { Monitoring } from '#platform/monitoring/monitoring.ts';
import { SystemAlertSnackBarService } from '#ui/alert/system-alert-snack-bar-service.ts';
import type { SystemAlertSnackbarConfig } from '#ui/alert/system-alert-snackbar-component.ts';
import { ServerError } from '#ui/failure/server-error.ts';
import { withReason } from '#ui/failure/failure-reason.ts';

/**
 * Reports a failed call and wraps it in the error that the service throws:
 * `catch (error) { throw this.errorHandler.gateWayError('Failed to fetch terms', error, true); }`
 */
@Service()
export class ErrorHandlerService {
  private readonly monitoring = inject(Monitoring);
  private readonly snackBar = inject(SystemAlertSnackBarService);

  gateWayError(
    message: string,
    error?: unknown,
    showSnackbar = false,
    snackbar: Partial<SystemAlertSnackbarConfig> = {},
  ): ServerError {
    if (showSnackbar) {
      this.snackBar.open({ type: 'error', message: withReason(message, error), ...snackbar });
    }
    const serverError = new ServerError(message, { cause: error });
    this.monitoring.capture(serverError);
    return serverError;
  }
}
