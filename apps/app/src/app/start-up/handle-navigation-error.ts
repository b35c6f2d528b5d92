import { DOCUMENT, inject } from '@angular/core';
import type { NavigationError } from '@angular/router';
import { Monitoring } from '#platform/monitoring';
import { SystemAlertSnackBarService } from '#ui/alert';
import { FailureMessages } from '#ui/failure';
import { CoreMessages } from '../core/core-messages.ts';
import { SplashScreenService } from '#app/core/splash';

/** Offers a reload when a page's code fails to load, as it does offline or after a release. */
export function handleNavigationError({ error, url }: NavigationError): void {
  const { location } = inject(DOCUMENT);
  inject(Monitoring).capture(error);
  inject(SystemAlertSnackBarService).open({
    type: 'error',
    message: CoreMessages.PAGE_NOT_LOADED,
    action: { label: FailureMessages.TRY_AGAIN, onClick: () => location.assign(url) },
  });
  void inject(SplashScreenService).hide();
}
