import { phoneShell } from '#platform/device/phone-shell.ts';
import { DeviceSetting } from '#platform/storage/device-setting.ts';

/** Whether people sign in through the broker of the school's roster. */
const deviceOverride = new DeviceSetting('ENABLED_ROSTERSTREAM_SSO');

/** What a sign-in through the broker has to bring back, and until when, in milliseconds. */
export interface SsoSessionState {
  readonly state: string;
  readonly expiry: number;
}

/** By the value of `rosterStreamSSOEnabled`; this device may differ, unless the value is "forced". */
export function isRosterStreamSsoEnabled(configValue: string): boolean {
  const override = configValue === 'forced' ? undefined : parse(deviceOverride.get());
  return typeof override === 'boolean' ? override : ['forced', 'enabled'].includes(configValue);
}

export function setRosterStreamSsoEnabled(isEnabled: boolean): void {
  deviceOverride.set(JSON.stringify(isEnabled));
}

/** A phone may close the application while somebody signs in elsewhere, and its session storage with it. */
const storage = () => (phoneShell.cordova ? localStorage : sessionStorage);

export function getSessionState(key: string): SsoSessionState | undefined {
  return parse(storage().getItem(key)) as SsoSessionState | undefined;
}

export function setSessionState(key: string, state: string, expiry: number): void {
  storage().setItem(key, JSON.stringify({ state, expiry }));
}

export function removeSessionState(key: string): void {
  storage().removeItem(key);
}

/** Nothing where there is nothing legible. */
function parse(text: string | null | undefined): unknown {
  try {
    return text ? JSON.parse(text) : undefined;
  } catch {
    return undefined;
  }
}
