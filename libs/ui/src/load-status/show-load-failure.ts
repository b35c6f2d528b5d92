import { effect, inject, untracked } from '@angular/core';
import type { SystemAlertSnackbarRef } from '../alert/system-alert-snack-bar-service.ts';
import { FailureService, type FailureText } from '../failure/failure-service.ts';
import { MINUTE, injectNow } from '../time/inject-now.ts';
import { retryWithLists } from '../stream-manager/retry-with-lists.ts';

interface Loadable {
  readonly isLoading: () => boolean;
  readonly error: () => unknown;
  reload(): unknown;
}

/** The latest message about a failed load. Another one may replace it. */
let latest: SystemAlertSnackbarRef | undefined;

/**
 * Shows in a snackbar that a resource has failed, where a page works without it. The message closes
 * when the resource loads again, as it does when the connection returns.
 */
export function showLoadFailure(source: Loadable, failed: FailureText): void {
  const failures = inject(FailureService);
  const now = injectNow(MINUTE);
  const reload = () => source.reload();
  effect(onCleanup => {
    const error = source.error();
    if (!error || source.isLoading()) return;
    // A change that has failed matters more, so ask again every minute.
    if (failures.isFailureShown() && !latest?.isShown()) {
      failures.report(error);
      now();
      return;
    }
    const message = untracked(() => failures.show(failed, error, reload));
    latest = message;
    onCleanup(() => message.dismiss());
  });
  retryWithLists(() => !!source.error(), reload);
}
