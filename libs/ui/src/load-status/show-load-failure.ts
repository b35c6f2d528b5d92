import { effect, inject, untracked } from '@angular/core';
import { FailureService, type FailureText } from '../failure/failure-service.ts';
import { retryWithLists } from '../stream-manager/retry-with-lists.ts';

interface Loadable {
  readonly isLoading: () => boolean;
  readonly error: () => unknown;
  reload(): unknown;
}

/**
 * Shows in a snackbar that a resource has failed, where a page works without it. The message closes
 * when the resource loads again, as it does when the connection returns.
 */
export function showLoadFailure(source: Loadable, failed: FailureText): void {
  const failures = inject(FailureService);
  const reload = () => source.reload();
  effect(onCleanup => {
    const error = source.error();
    if (!error || source.isLoading()) return;
    const message = untracked(() => failures.show(failed, error, reload));
    onCleanup(() => message.dismiss());
  });
  retryWithLists(() => !!source.error(), reload);
}
