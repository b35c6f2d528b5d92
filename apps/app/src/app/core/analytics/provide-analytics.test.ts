import { TestBed } from '@angular/core/testing';
import { Router, provideRouter } from '@angular/router';
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { TRACK_EVENT } from '#ui/press/track-event.ts';
import type { EnvironmentConfig } from '#app/core/config/environment-config.ts';
import { provideAnalytics } from './provide-analytics.ts';

const ORIGIN = 'https://app.sorla.example';
const vendor = { track: vi.fn(), identify: vi.fn(), reload: vi.fn(), trigger: vi.fn() };
const scripts = () => document.head.querySelectorAll('script[src*="userpilot"]');
const visit = (url: string) => TestBed.inject(Router).navigateByUrl(url);

beforeEach(() => {
  TestBed.configureTestingModule({
    providers: [
      provideRouter([{ path: '**', children: [] }]),
      provideAnalytics({ userpilotAnalyticsToken: 'T-1', app_origin: ORIGIN } as EnvironmentConfig),
    ],
  });
  globalThis.userpilot = vendor;
});
afterEach(() => {
  globalThis.userpilot = undefined;
  for (const script of scripts()) script.remove();
  vi.clearAllMocks();
});

/** Presses the control, and returns what the service of the product tours receives. */
async function press(id: string) {
  TestBed.inject(TRACK_EVENT)(id);
  await vi.dynamicImportSettled();
  scripts()[0]?.dispatchEvent(new Event('load'));
  await new Promise(resolve => setTimeout(resolve));
  return vendor.track.mock.calls;
}

it('keeps the product tours away from the pages for signing in', async () => {
  for (const url of ['/landing/create/s3cret', '/landing/pin?pin=62001', '/landing2/join']) {
    TestBed.inject(TRACK_EVENT);
    await visit(url);
    expect(await press('next')).toEqual([]);
    expect(scripts()).toHaveLength(0);
  }
  await visit('/people?q=Theo#Theo');
  expect(await press('add')).toEqual([['next'], ['next'], ['next'], ['add']]);
  await visit('/landing/create/s3cret');
  await press('next');
  expect(vendor.reload.mock.calls).toEqual([[{ url: `${ORIGIN}/people` }]]);
});

it.each([
  ['people-dashboard-click-edit-20533', 'people-dashboard-click-edit'],
  ['people-dashboard-click-view-profileTL-20533', 'people-dashboard-click-view-profile'],
  ['id-dashboard-click-temp-photo-TL-20533', 'id-dashboard-click-temp-photo'],
  ['id-dashboard-click-print-id-0', 'id-dashboard-click-print-id'],
  ['people-dashboard-click-export', 'people-dashboard-click-export'],
  ['tools-dashboard-click-metric-3', 'tools-dashboard-click-metric-3'],
])('reports a press on %s as %s', async (id, reported) => {
  TestBed.inject(TRACK_EVENT);
  await visit('/people');
  expect(await press(id)).toEqual([[reported]]);
});
