/*
 * Checks with a real router that leaving the manager restores the page from which it was opened,
 * including the query string.
 */
import { TestBed } from '@angular/core/testing';
import { Router, provideRouter } from '@angular/router';
import { expect, it } from 'vitest';
import { CheckinRouteService } from './checkin-route-service.ts';

it('leads from the manager back to where it was opened', async () => {
  // The catch-all route lets the router accept every URL without a component.
  TestBed.configureTestingModule({ providers: [provideRouter([{ path: '**', children: [] }])] });
  const [router, service] = [TestBed.inject(Router), TestBed.inject(CheckinRouteService)];
  await router.navigateByUrl('/people?page=2');
  await service.goToCheckin();
  expect(router.url).toBe('/checkin');
  // The router is already at the manager, so without the flag the origin would become /checkin.
  await service.goToCheckin(true);
  await service.returnFromCheckinRoute();
  expect(router.url).toBe('/people?page=2');
  // The current page is now the origin itself, so the way back leads to the root.
  await service.returnFromCheckinRoute();
  expect(router.url).toBe('/');
});
