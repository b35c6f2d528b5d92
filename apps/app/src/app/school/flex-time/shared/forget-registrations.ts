import { CacheKey } from '#app/core/cache/cache-key.ts';
import type { CacheService } from '#app/core/cache/cache-service.ts';

/**
 * Call this after every change of registrations, or of their periods and activities. My Class and
 * the schedules then reload them.
 */
export function forgetRegistrations(cache: CacheService): void {
  cache.clearCacheByNamespace(
    CacheKey.MY_CLASS_FLEX_LIST_MEMBERS,
    CacheKey.MY_CLASS_PERIOD_REGISTRATIONS,
    CacheKey.USER_LIST_TODAYS_FLEX_ACTIVITIES,
    CacheKey.USER_LIST_TODAYS_FLEX_ACTIVITIES_MINE,
    CacheKey.STUDENT_SCHEDULE,
    CacheKey.STATS_USER,
  );
}
