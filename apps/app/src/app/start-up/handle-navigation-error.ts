import { DOCUMENT, inject } from '@angular/core';
import { NavigationEnd, type NavigationError, Router } from '@angular/router';
import { filter, take } from 'rxjs';
import { Monitoring } from '#platform/monitoring';
import { SystemAlertSnackBarService } from '#ui/alert';
import { FailureMessages } from '#ui/failure';
import { CoreMessages } from '../core/core-messages.ts';
import { SplashScreenService } from '#app/core/splash';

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
