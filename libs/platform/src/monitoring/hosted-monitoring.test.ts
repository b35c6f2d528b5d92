import { beforeEach, expect, it, vi } from 'vitest';
import { HostedMonitoring } from './hosted-monitoring.ts';

const fetch = vi.fn<(url: string, request: { body: string }) => Promise<Response>>(() =>
  Promise.resolve(new Response()),
);
beforeEach(() => {
  fetch.mockClear();
  vi.stubGlobal('fetch', fetch);
});

it.each([
  ['2.3.0-beta.1', 'stage'],
  ['v2.3.0-rc.25', 'stage'],
  ['2.3.0', 'production'],
  ['', 'dev'],
])(
  'reports errors of version "%s" as of %s, with the person but no address',
  async (version, environment) => {
    history.replaceState({}, '', '/?accessToken=s3cret');
    const monitoring = new HostedMonitoring({ dsn: 'https://key@errors.test/1', version });
    monitoring.setUser('clara');
    monitoring.capture(new Error(`Failed on ${environment}`, { cause: new Error('unavailable') }));
    monitoring.setUser(undefined);

    await vi.waitFor(() => expect(fetch).toHaveBeenCalled());
    const { body } = fetch.mock.lastCall![1];
    expect(JSON.parse(body.trim().split('\n').at(-1)!)).toMatchObject({
      environment,
      user: { id: 'clara' },
      sdk: { settings: { infer_ip: 'never' } },
    });
    expect(body).toContain('unavailable');
    expect(body).not.toContain('s3cret');
  },
);
