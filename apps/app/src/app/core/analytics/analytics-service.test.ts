/*
 * Checks when the tag manager loads and which events reach its `dataLayer`, once with analytics on
 * and once with the device opted out. Each run sends one event on a landing page and one after
 * moving to another page.
 */
import { TestBed } from '@angular/core/testing';
import { Router, provideRouter } from '@angular/router';
import { expect, it, vi } from 'vitest';
import { KeyValueStore } from '#platform/storage/key-value-store.ts';
import { GRPC_TRANSPORT } from '#wire/transport/grpc-transport.ts';
import { testPlatform } from '#local-platform/test-platform.ts';
import { ENVIRONMENT_CONFIG } from '#app/core/config/environment-config.ts';
import { AnalyticsService } from './analytics-service.ts';

// Each row holds the stored opt-out, the query strings of the scripts expected, and the events
// expected in order. The event from the landing page still arrives in the first row, but after the
// start of the tag manager.
it.each([
  [false, ['?id=T-1&gtm_preview=env-3'], ['earlier', 'gtm.js', 'SorlaCreated', 'AppRatingViewed']],
  [true, [], ['earlier']],
])(
  'loads the tag manager once, outside the sign-in, unless opted out: %s',
  async (isOff, queries, events) => {
    const dataLayer = [{ event: 'earlier' }];
    vi.stubGlobal('dataLayer', dataLayer);
    TestBed.configureTestingModule({
      providers: [
        provideRouter([{ path: '**', children: [] }]),
        { provide: ENVIRONMENT_CONFIG, useValue: { gtm: { id: 'T-1', gtm_preview: 'env-3' } } },
        { provide: GRPC_TRANSPORT, useValue: testPlatform([]).transport },
        { provide: KeyValueStore, useValue: { get: () => Promise.resolve(isOff) } },
      ],
    });
    const findScripts = () => [...document.scripts].filter(({ src }) => src.includes('gtm.js'));
    await TestBed.inject(Router).navigateByUrl('/landing/create/s3cret');
    TestBed.inject(AnalyticsService).sendSorlaCreatedEvent();
    // The service returns before its promises are done. A timeout runs after the pending promise
    // callbacks.
    await new Promise(resolve => setTimeout(resolve));
    expect(findScripts()).toEqual([]);

    await TestBed.inject(Router).navigateByUrl('/home');
    TestBed.inject(AnalyticsService).sendAppRatingViewed();
    await new Promise(resolve => setTimeout(resolve));

    const scripts = findScripts();
    // Removed before the expectations, so that a failing row leaves no script for the next one.
    for (const script of scripts) script.remove();
    expect(scripts.map(({ src }) => new URL(src).search)).toEqual(queries);
    expect(dataLayer.map(({ event }) => event)).toEqual(events);
    vi.unstubAllGlobals();
  },
);
