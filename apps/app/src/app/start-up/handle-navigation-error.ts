import { DOCUMENT, inject } from '@angular/core';
import { NavigationEnd, type NavigationError, Router } from '@angular/router';
import { filter, take } from 'rxjs';
import { Monitoring } from '#platform/monitoring/monitoring.ts';
import { SystemAlertSnackBarService } from '#ui/alert/system-alert-snack-bar-service.ts';
import { FailureMessages } from '#ui/failure/failure-messages.ts';
import { CoreMessages } from '../core/core-messages.ts';
import { SplashScreenService } from '#app/core/splash/splash-screen-service.ts';

/** Offers a reload when a page's code fails to load, as it does offline or after a release. */
export function handleNavigationError({ error, url }: NavigationError): void {
  const { location } = inject(DOCUMENT);
  inject(Monitoring).capture(error);
  const message = inject(SystemAlertSnackBarService).open({
    type: 'error',
    message: CoreMessages.PAGE_NOT_LOADED,
    action: { label: FailureMessages.TRY_AGAIN, onClick: () => location.assign(url) },
  });
  inject(Router)
    .events.pipe(
      filter(event => event instanceof NavigationEnd),
      take(1),
    )
    .subscribe(() => message.dismiss());
  void inject(SplashScreenService).hide();
}
