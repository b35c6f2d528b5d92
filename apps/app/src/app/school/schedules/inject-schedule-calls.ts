import { inject } from '@angular/core';
import { CacheKey } from '#app/core/cache/cache-key.ts';
import { CacheService } from '#app/core/cache/cache-service.ts';
import { ErrorHandlerService } from '#app/core/errors/error-handler-service.ts';

export const ONE_HOUR = { ttl: 60 } as const;

/**
 * Handles the calls of the schedule services. Failures are reported and rethrown, so that the page
 * can show them.
 */
export function injectScheduleCalls() {
  const cache = inject(CacheService);
  const errorHandler = inject(ErrorHandlerService);

  const read = <T>(failed: string, call: Promise<T>): Promise<T> =>
    call.catch((error: unknown) => {
      throw errorHandler.gateWayError(failed, error);
    });

  const clearBellScheduleCache = () =>
    cache.clearCacheByNamespace(
      CacheKey.STUDENT_SCHEDULE,
      CacheKey.BELL_SCHEDULE_SCHEDULES_LIST,
      CacheKey.BELL_SCHEDULE_CALENDAR_LIST,
      CacheKey.BELL_SCHEDULE_TERMS_LIST,
      CacheKey.BELL_SCHEDULE_PERIODS_LIST,
    );

  return {
    read,
    /**
     * Clears the cached lists even after a failure, because a refusal often means that they are out
     * of date.
     */
    write: <T>(failed: string, call: Promise<T>): Promise<T> =>
      read(failed, call).finally(clearBellScheduleCache),
  };
}
