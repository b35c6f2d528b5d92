import { inject } from '@angular/core';
import { mayBeSaved } from '../failure/failure-reason.ts';
import { FailureService } from '../failure/failure-service.ts';
import { retryWithLists } from './retry-with-lists.ts';

/**
 * Returns a function that takes the error of a failed change. If only the answer was lost, `reload` shows what is
 * saved as soon as there is a connection.
 */
export function injectReloadAfterLoss(reload: () => unknown): (error: unknown) => void {
  const failures = inject(FailureService);
  let isOutdated = false;
  retryWithLists(
    () => isOutdated,
    async () => {
      isOutdated = false;
      try {
        await reload();
      } catch (error) {
        isOutdated = true;
        failures.report(error);
      }
    },
  );
  return error => void (isOutdated ||= mayBeSaved(error));
}
