import { TestBed } from '@angular/core/testing';
import { afterEach, expect, it, vi } from 'vitest';
import { AnalyticsService } from '#app/core/analytics/analytics-service.ts';
import { UserStorage } from '#app/core/storage/user-storage.ts';
import { AuthInfoService } from '#app/session/auth-info-service.ts';
import { AppRateService } from './app-rate-service.ts';

const DAY = 24 * 60 * 60 * 1000;

afterEach(() => vi.unstubAllGlobals());

it.each([
  ['someone who was never asked', { showRateApp: true, daysAgo: undefined }, 1],
  ['someone who was asked 91 days ago', { showRateApp: true, daysAgo: 91 }, 1],
  ['someone who was asked 89 days ago', { showRateApp: true, daysAgo: 89 }, 0],
  ['someone whom the backend spares', { showRateApp: false, daysAgo: undefined }, 0],
])('asks %s for a rating, at most once', async (_, { showRateApp, daysAgo }, times) => {
  const requestReview = vi.fn(() => Promise.resolve(true));
  vi.stubGlobal('AppReview', { requestReview });
  const kept = new Map<string, unknown>();
  if (daysAgo) kept.set('lastSeenRatingDialog', new Date(Date.now() - daysAgo * DAY));
  const storage = {
    getItem: (key: string) => Promise.resolve(kept.get(key) ?? null),
    setItem: (key: string, value: unknown) => Promise.resolve(void kept.set(key, value)),
  };
  const sendAppRatingViewed = vi.fn();
  TestBed.configureTestingModule({
    providers: [
      { provide: AnalyticsService, useValue: { sendAppRatingViewed } },
      { provide: AuthInfoService, useValue: { showRateApp: () => showRateApp } },
      { provide: UserStorage, useValue: storage },
    ],
  });
  const service = TestBed.inject(AppRateService);
  await service.checkShouldShowAppReviewDialog();
  await service.checkShouldShowAppReviewDialog();
  expect(requestReview).toHaveBeenCalledTimes(times);
  expect(sendAppRatingViewed).toHaveBeenCalledTimes(times);
});
