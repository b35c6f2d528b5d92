import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { TestBed } from '@angular/core/testing';
import { Monitoring } from '#platform/monitoring/monitoring.ts';
import { RemoteConfig } from '#platform/remote-config/remote-config.ts';
import { AppConfigService } from './app-config-service.ts';
import { AppCountryService } from './app-country-service.ts';
import { AppCountry } from './app-country.ts';
import {
  ENVIRONMENT_CONFIG,
  type EnvironmentConfig,
  loadConfigJson,
} from './environment-config.ts';
import { isRosterStreamSsoEnabled } from './roster-stream-sso-flags.ts';

beforeEach(() => localStorage.clear());
afterEach(() => {
  vi.unstubAllGlobals();
  vi.useRealTimers();
});

/** Returns a mock that answers each request for the file. */
function serveFile(text: string, status = 200) {
  const fetch = vi.fn(() => Promise.resolve(new Response(text, { status })));
  vi.stubGlobal('fetch', fetch);
  return fetch;
}

it.each([
  ['{"environment":"dev"}', 200, 'dev', 1],
  ['null', 200, 'live', 4],
  ['7', 200, 'live', 4],
  ['<!doctype html>', 200, 'live', 4],
  ['{"environment":"dev"}', 503, 'live', 4],
  ['', 404, 'live', 1],
])(
  'lays the file %s with status %i over the built-in values',
  async (text, status, environment, requests) => {
    vi.spyOn(console, 'error').mockReturnValue();
    vi.useFakeTimers();
    const fetch = serveFile(text, status);
    const loading = loadConfigJson();
    await vi.runAllTimersAsync();
    const { countryAppUrls, ...config } = await loading;
    expect(config).toMatchObject({ environment, version: '', kioskLogoutRequiresPin: true });
    expect(countryAppUrls.map(({ country }) => country)).toEqual(['CAN', 'USA', 'INTL']);
    expect(fetch).toHaveBeenCalledTimes(requests);
  },
);

it('replaces a missing file with the last one, except for the version', async () => {
  vi.spyOn(console, 'error').mockReturnValue();
  serveFile('{"environment":"dev","version":"7.9.0"}');
  expect(await loadConfigJson()).toMatchObject({ environment: 'dev', version: '7.9.0' });
  serveFile('', 404);
  expect(await loadConfigJson()).toMatchObject({ environment: 'dev', version: '' });
});

it.each([
  [{}, 'https://api.example'],
  [{ countryAppUrls: [{ country: 'CAN', apiUrl: 'https://can.example' }] }, 'https://can.example'],
])('uses the hosts of the file, whose own regions come first: %j', async (regions, apiUrl) => {
  const hosts = {
    slsrvGatewayHost: 'https://api.example',
    assetUrlPrefix: 'https://cdn.example/',
    idBucket: 'ids',
  };
  serveFile(JSON.stringify({ ...hosts, ...regions }));
  setUp(await loadConfigJson());
  const country = TestBed.inject(AppCountryService);
  expect([country.apiUrl(), country.assetUrlPrefix(), country.idBucket()]).toEqual([
    apiUrl,
    'https://cdn.example/',
    'ids',
  ]);
});

function setUp(environment: Partial<EnvironmentConfig>, remote: Record<string, string> = {}) {
  const monitoring = { capture: vi.fn() };
  const remoteConfig = { fetch: vi.fn().mockResolvedValue(remote) };
  TestBed.configureTestingModule({
    providers: [
      { provide: ENVIRONMENT_CONFIG, useValue: environment },
      { provide: Monitoring, useValue: monitoring },
      { provide: RemoteConfig, useValue: remoteConfig },
    ],
  });
  return { config: TestBed.inject(AppConfigService), monitoring, remoteConfig };
}

it('puts remote values on top, except those that nobody can read', async () => {
  const environment = { kioskEnabled: true, minimumVersion: '', countryAppUrls: [] };
  const remote = { kioskEnabled: 'false', minimumVersion: '7.10.0', countryAppUrls: '[{' };
  const { config, monitoring, remoteConfig } = setUp(environment, remote);
  await config.startup();
  expect(config.getValue('kioskEnabled')).toBe(false);
  expect(config.getValue('minimumVersion')).toBe('7.10.0');
  expect(config.getValue('countryAppUrls')).toEqual([]);
  expect(monitoring.capture).toHaveBeenCalledOnce();

  vi.useFakeTimers();
  remoteConfig.fetch.mockRejectedValue(new Error('offline'));
  await config.refreshConfig();
  expect(config.getValue('minimumVersion')).toBe('7.10.0');

  await vi.advanceTimersByTimeAsync(10_000);
  remoteConfig.fetch.mockResolvedValue({ minimumVersion: '7.11.0' });
  await vi.runAllTimersAsync();
  expect(config.getValue('minimumVersion')).toBe('7.11.0');
  // The value that nobody can read, and the first failure of the connection.
  expect(monitoring.capture).toHaveBeenCalledTimes(2);
});

it('sends calls to the region that was chosen last, also after a restart', () => {
  const region = (country: AppCountry, apiUrl: string) => ({ country, apiUrl });
  const environment = {
    slsrvGatewayHost: 'https://us.example',
    countryAppUrls: [
      region(AppCountry.CAN, 'https://world.example'),
      region(AppCountry.USA, 'https://us.example'),
      region(AppCountry.INTL, 'https://world.example'),
    ],
  } as unknown as EnvironmentConfig;
  setUp(environment);
  const service = TestBed.inject(AppCountryService);
  expect(service.apiUrl()).toBe('https://us.example');
  expect(service.allApiUrls()).toEqual(['https://world.example', 'https://us.example']);

  service.setAppCountry(AppCountry.INTL);
  service.setAppCountryFromApiUrl('https://world.example');
  expect(service.appCountry()).toBe(AppCountry.INTL);

  TestBed.resetTestingModule();
  setUp(environment);
  expect(TestBed.inject(AppCountryService).apiUrl()).toBe('https://world.example');
});

it.each([
  ['forced', 'false', true],
  ['enabled', null, true],
  ['disabled', null, false],
  ['disabled', 'true', true],
  ['enabled', '{broken', true],
])('roster sign-in: "%s" with the override %s is %s', (value, override, expected) => {
  if (override) localStorage.setItem('ENABLED_ROSTERSTREAM_SSO', override);
  expect(isRosterStreamSsoEnabled(value)).toBe(expected);
});
