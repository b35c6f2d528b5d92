/*
 * Checks with a real router that `returnFromChallenges` goes back to the remembered page once, and
 * does nothing outside the composer.
 */
import { TestBed } from '@angular/core/testing';
import { Router, provideRouter } from '@angular/router';
import { expect, it, vi } from 'vitest';
import { ChallengesRouteService } from './challenges-route-service.ts';

it('returns from the composer, and stays where the user has gone back to', async () => {
  const provider = provideRouter([{ path: '**', children: [] }]);
  TestBed.configureTestingModule({ providers: [provider] });
  const [router, routes] = [TestBed.inject(Router), TestBed.inject(ChallengesRouteService)];
  const leave = vi.spyOn(router, 'navigateByUrl');
  await router.navigateByUrl('/challenge/admin/summary');
  routes.gotoCreate();
  await vi.waitFor(() => expect(router.url).toBe('/challenge/m/create/type'));
  // Forgets the navigations so far, so that only those of the return are counted.
  leave.mockClear();
  routes.returnFromChallenges();
  expect(leave).toHaveBeenCalledExactlyOnceWith('/challenge/admin/summary');
  await vi.waitFor(() => expect(router.url).toBe('/challenge/admin/summary'));
  // The URL is no longer one of the composer, so no second navigation may follow.
  routes.returnFromChallenges();
  expect(leave).toHaveBeenCalledOnce();
});
