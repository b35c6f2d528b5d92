/*
 * Checks how long EarlyFeed holds on to its loaded page: it stays while the feed's URL is open,
 * and goes once another URL has been reached. Each half starts the feed, navigates, lets the
 * effect run and then takes the page.
 */
import { TestBed } from '@angular/core/testing';
import { Router, provideRouter } from '@angular/router';
import { provideState, provideStore } from '@ngrx/store';
import { expect, it, vi } from 'vitest';
import { FirstPage } from '#platform/load/first-page.ts';
import { ContentFeedService } from '#app/community/content/content-feed-service.ts';
import { authFeature } from '#app/session/auth-store.ts';
import { sorlaFeature } from '#app/session/sorla-store.ts';
import { EarlyFeed } from './early-feed.ts';

it('keeps the feed until Home is drawn, however late, unless another page opens', async () => {
  vi.useFakeTimers();
  TestBed.configureTestingModule({
    providers: [
      provideRouter([{ path: '**', children: [] }]),
      provideStore(),
      provideState(authFeature),
      provideState(sorlaFeature),
      { provide: ContentFeedService, useValue: { getContentFeed: () => Promise.resolve([]) } },
    ],
  });
  const feed = TestBed.inject(EarlyFeed);
  await feed.start([]);
  TestBed.inject(FirstPage).markShown();
  await TestBed.inject(Router).navigateByUrl('/home/feed');
  await vi.advanceTimersByTimeAsync(5000);
  // The tick runs the effect in EarlyFeed that looks at the last navigation.
  TestBed.tick();
  expect(await feed.take()).toEqual([]);

  // The first take emptied the store, so the second half has to load again.
  await feed.start([]);
  await TestBed.inject(Router).navigateByUrl('/groups');
  TestBed.tick();
  expect(feed.take()).toBeUndefined();
  vi.useRealTimers();
});
