/*
 * Checks where "Help Center" leads for each state of the tours' script, with and without a help
 * address. The real analytics provider adds the script to the page, and the test itself sends the
 * script's `load` or `error` event to decide when loading ends. Both ways of opening the help
 * write to `opened`, which is compared at the end.
 */
import { TestBed } from '@angular/core/testing';
import { Router, provideRouter } from '@angular/router';
import { afterEach, expect, it, vi } from 'vitest';
import { AppAnalyticsPort } from '#platform/analytics/app-analytics-port.ts';
import { provideAnalytics } from '#app/core/analytics/provide-analytics.ts';
import { AppConfigService } from '#app/core/config/app-config-service.ts';
import type { EnvironmentConfig } from '#app/core/config/environment-config.ts';
import { LinkOpenerService } from '#app/core/link-opener/link-opener-service.ts';
import { HelpCenterService } from './help-center-service.ts';

const script = () => document.head.querySelector('script[src*="userpilot"]');

// The global and the script tag outlive the `TestBed`. With an old tag left in the head, the next
// case would stop waiting before its own script is there.
afterEach(() => {
  globalThis.userpilot = undefined;
  script()?.remove();
});

// Without an address, a press while the tours load is expected to open them later; with one, the
// page opens and the tours must not follow. If they are blocked and there is no address, the help
// isn't available, so nothing opens.
it.each([
  ['loaded', 'https://help.sorla.example', ['tours']],
  ['loaded', '', ['tours']],
  ['loading', 'https://help.sorla.example', ['page']],
  ['loading', '', ['tours']],
  ['blocked', 'https://help.sorla.example', ['page']],
  ['blocked', '', []],
])(
  'while the tours are %s and the address is "%s", "Help Center" opens %j',
  async (state, url, expected) => {
    const opened: string[] = [];
    const config = { userpilotAnalyticsToken: 'T-1', helpCenterUrl: url } as EnvironmentConfig;
    const getValue = (key: keyof EnvironmentConfig) => config[key];
    TestBed.configureTestingModule({
      providers: [
        provideRouter([{ path: '**', children: [] }]),
        provideAnalytics(config),
        { provide: AppConfigService, useValue: { getValue } },
        { provide: LinkOpenerService, useValue: { open: () => opened.push('page') } },
      ],
    });
    const help = TestBed.inject(HelpCenterService);
    await TestBed.inject(Router).navigateByUrl('/people');
    await vi.waitUntil(script);
    // Also waits for `whenLoaded`, so that the outcome is known before the test goes on.
    const finishLoading = async (event: 'load' | 'error') => {
      script()!.dispatchEvent(new Event(event));
      await TestBed.inject(AppAnalyticsPort).whenLoaded;
    };
    const trigger = () => opened.push('tours');
    globalThis.userpilot = { track: vi.fn(), identify: vi.fn(), reload: vi.fn(), trigger };

    if (state !== 'loading') await finishLoading(state === 'loaded' ? 'load' : 'error');
    if (help.isAvailable()) help.openHelpCenter();
    // Loading ends only after the press here, which shows whether a press made in the meantime has
    // a late effect.
    if (state === 'loading') await finishLoading('load');
    // A timer runs after the pending promise callbacks, so late calls are recorded before the
    // comparison.
    await new Promise(resolve => setTimeout(resolve));
    expect(opened).toEqual(expected);
  },
);
