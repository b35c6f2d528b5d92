import { inject } from '@angular/core';
import { canRestart } from '#platform/page/can-restart.ts';
import { SystemAlertSnackBarService } from '#ui/alert/system-alert-snack-bar-service.ts';
import { FailureMessages } from '#ui/failure/failure-messages.ts';
import { CoreMessages } from '../core/core-messages.ts';

/** The day of the last offer, in the session storage. */
const KEY = 'reloadOffered';

/**
 * Returns a function for scripts that still fail although there is a connection. Many browsers never ask
 * again for one that could not be loaded, so that only a reload helps. It doesn't if a filter blocks the
 * script, so this happens once a day.
 */
export function injectReloadOffer(): () => Promise<void> {
  const snackBar = inject(SystemAlertSnackBarService);
  const reload = () => location.reload();
  return async () => {
    if (!(await canRestart())) return;
    const today = new Date().toDateString();
    if (sessionStorage.getItem(KEY) === today) return;
    sessionStorage.setItem(KEY, today);
    // Whoever has pressed or typed nothing yet can't lose anything. Older browsers can't tell.
    if ('userActivation' in navigator && !navigator.userActivation.hasBeenActive) reload();
    else
      snackBar.open({
        type: 'error',
        message: CoreMessages.PARTS_NOT_LOADED,
        action: { label: FailureMessages.TRY_AGAIN, onClick: reload },
      });
  };
}
