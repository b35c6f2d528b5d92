import { afterEach, expect, it, vi } from 'vitest';
import { UserpilotAnalyticsPort } from './userpilot-analytics-port.ts';

const script = () => document.head.querySelector('script[src*="userpilot"]');
const findScript = () => vi.waitUntil(script);

afterEach(() => {
  globalThis.userpilot = undefined;
  script()?.remove();
});

it('tells the service what happened before its script was there', async () => {
  const port = new UserpilotAnalyticsPort('T-1', vi.fn());
  port.track('hallpass-settings-click-kiosk');
  port.identify({
    user: { userId: 'h1', firstName: 'Kofi', lastName: 'Mensah' },
    company: { id: 'oak' },
  });
  port.reload('https://school.test/hall-pass');
  const track = vi.fn();
  const identify = vi.fn();
  globalThis.userpilot = { track, identify, reload: vi.fn(), trigger: vi.fn() };
  (await findScript()).dispatchEvent(new Event('load'));
  await vi.waitFor(() => expect(track).toHaveBeenCalledWith('hallpass-settings-click-kiosk'));
  const names = { first_name: 'Kofi', last_name: 'Mensah' };
  expect(identify).toHaveBeenCalledWith('h1', { ...names, company: { id: 'oak' } });
});

it('is silent, and reports once, where the script is blocked', async () => {
  const onFailure = vi.fn();
  const port = new UserpilotAnalyticsPort('T-1', onFailure);
  port.reload('https://school.test/hall-pass');
  (await findScript()).dispatchEvent(new Event('error'));
  await vi.waitFor(() => expect(onFailure).toHaveBeenCalledOnce());
});
