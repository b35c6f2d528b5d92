import { TestBed } from '@angular/core/testing';
import { expect, it, vi } from 'vitest';
import { CacheKey } from '#app/core/cache/cache-key.ts';
import { CacheService } from '#app/core/cache/cache-service.ts';
import { AuthService } from '#app/session/auth/auth-service.ts';
import { testSession } from '#app/session/testing/test-session.ts';
import { activityCalls } from '#local-platform/flex-time/activity-calls.ts';
import { periodCalls } from '#local-platform/flex-time/period-calls.ts';
import { FlexTimeActivitiesService } from './flex-time-activities-service.ts';
import { FlexTimePeriodsService } from '../flex-time-periods-service.ts';

const [FLEX_3, QUIET_STUDY] = [503, 101];

it.each<[string, () => Promise<unknown>]>([
  ['a period is deleted', () => TestBed.inject(FlexTimePeriodsService).delete(FLEX_3)],
  [
    'an activity is renamed',
    async () => {
      const activities = TestBed.inject(FlexTimeActivitiesService);
      const activity = await activities.fetch(QUIET_STUDY);
      await activities.upsertActivity({ ...activity, name: 'Silent study' });
    },
  ],
])('My Class loads its activities again after %s', async (_what, change) => {
  await testSession([activityCalls, periodCalls]);
  await TestBed.inject(AuthService).login('helen.marchetti@mapleridge.example', 'maple');
  const fetch = vi.fn(() => Promise.resolve([]));
  const list = TestBed.inject(CacheService).create(
    CacheKey.USER_LIST_TODAYS_FLEX_ACTIVITIES,
    fetch,
  );
  await list.get();
  await change();
  await list.get();
  expect(fetch).toHaveBeenCalledTimes(2);
});
