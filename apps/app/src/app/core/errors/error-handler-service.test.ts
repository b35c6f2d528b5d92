import { TestBed } from '@angular/core/testing';
import { expect, it, vi } from 'vitest';
import { Monitoring } from '#platform/monitoring/monitoring.ts';
import { SystemAlertSnackBarService } from '#ui/alert/system-alert-snack-bar-service.ts';
import { SlErrorHandler } from './sl-error-handler.ts';
import { ErrorHandlerService } from './error-handler-service.ts';

it('tells and reports a failed call once, even if nobody catches what is thrown', () => {
  const monitoring = { capture: vi.fn() };
  const snackBar = { open: vi.fn(), error: vi.fn() };
  TestBed.configureTestingModule({
    providers: [
      SlErrorHandler,
      { provide: Monitoring, useValue: monitoring },
      { provide: SystemAlertSnackBarService, useValue: snackBar },
    ],
  });
  const cause = new Error('unavailable');
  const error = TestBed.inject(ErrorHandlerService).gateWayError(
    'Failed to fetch terms',
    cause,
    true,
  );
  TestBed.inject(SlErrorHandler).handleError(error);

  expect(error).toMatchObject({ name: 'SERVER_ERROR', message: 'Failed to fetch terms', cause });
  expect(snackBar.open).toHaveBeenCalledExactlyOnceWith({ type: 'error', message: error.message });
  expect(snackBar.error).not.toHaveBeenCalled();
  expect(monitoring.capture).toHaveBeenCalledExactlyOnceWith(error);
});
