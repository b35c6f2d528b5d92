import { afterEach, expect, it, vi } from 'vitest';
import { UserpilotAnalyticsPort } from './userpilot-analytics-port.ts';

afterEach(() => (globalThis.userpilot = undefined));

const findScript = () =>
  vi.waitUntil(() => document.head.querySelector('script[src*="userpilot"]'));

it('tells the service what happened before its script was there', async () => {
  const port = new UserpilotAnalyticsPort('T-1', vi.fn());
  port.track('hallpass-settings-click-kiosk');
  port.reload('https://school.test/hall-pass');
  const track = vi.fn();
  globalThis.userpilot = { track, identify: vi.fn(), reload: vi.fn(), trigger: vi.fn() };
  const script = await findScript();
  script.dispatchEvent(new Event('load'));
  await vi.waitFor(() => expect(track).toHaveBeenCalledWith('hallpass-settings-click-kiosk'));
  script.remove();
});

it('is silent, and reports once, where the script is blocked', async () => {
  const onFailure = vi.fn();
  const port = new UserpilotAnalyticsPort('T-1', onFailure);
  port.reload('https://school.test/hall-pass');
  (await findScript()).dispatchEvent(new Event('error'));
  await vi.waitFor(() => expect(onFailure).toHaveBeenCalledOnce());
});
