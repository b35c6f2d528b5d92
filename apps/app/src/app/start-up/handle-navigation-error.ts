import { DOCUMENT, inject } from '@angular/core';
import { NavigationEnd, type NavigationError, Router } from '@angular/router';
import { filter, fromEvent, merge, take } from 'rxjs';
import { Monitoring } from '#platform/monitoring/monitoring.ts';
import { canRestart, waitForConnection } from '#platform/page/can-restart.ts';
import { SystemAlertSnackBarService } from '#ui/alert/system-alert-snack-bar-service.ts';
import { FailureMessages } from '#ui/failure/failure-messages.ts';
import { SplashScreenService } from '#app/core/splash/splash-screen-service.ts';
import { TabSession } from '#app/core/tabs/tab-session.ts';
import { CoreMessages } from '../core/core-messages.ts';

/**
 * Offers a reload when a page's code fails to load, as it does offline or after a release. When the
 * connection returns, the page opens by itself, unless the user has gone on working on this one.
 */
export function handleNavigationError({ error, url }: NavigationError): void {
  const document = inject(DOCUMENT);
  const { location } = document;
  const router = inject(Router);
  const snackBar = inject(SystemAlertSnackBarService);
  const tab = inject(TabSession);
  inject(Monitoring).capture(error);

  const tryAgain = async () => ((await canRestart()) ? location.assign(url) : offerRetry());
  const offerRetry = async () => {
    const message = snackBar.open({
      type: 'error',
      message: CoreMessages.PAGE_NOT_LOADED,
      action: { label: FailureMessages.TRY_AGAIN, onClick: () => void tryAgain() },
    });
    const opened = router.events.pipe(filter(event => event instanceof NavigationEnd));
    opened.pipe(take(1)).subscribe(() => message.dismiss());
    // While it is captured, the click on "Try again" that led here doesn't count.
    const clicked = fromEvent(document, 'click', { capture: true });
    const nextAction = merge(clicked, fromEvent(document, 'input')).pipe(take(1)).subscribe();
    const isWaiting = () => message.isShown() && !nextAction.closed;

    // With a connection, the page would only fail again.
    if (await canRestart()) return;
    await waitForConnection(isWaiting);
    const changes = await tab.findUnsavedChanges();
    if (isWaiting() && !changes?.wouldLoseAny()) location.assign(url);
  };
  void offerRetry();
  void inject(SplashScreenService).hide();
}
