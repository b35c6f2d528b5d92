import { phoneShell } from '#platform/device/phone-shell.ts';
import { DeviceSetting } from '#platform/storage/device-setting.ts';

/** This device's own choice whether people sign in through the broker of the school's roster. */
const deviceOverride = new DeviceSetting('ENABLED_ROSTERSTREAM_SSO');

/** What a sign-in through the broker has to return, and when it expires, in milliseconds. */
export interface SsoSessionState {
  readonly state: string;
  readonly expiry: number;
}

/**
 * Follows the value of `rosterStreamSSOEnabled`. Unless that is "forced", this device may override
 * it.
 */
export function isRosterStreamSsoEnabled(configValue: string): boolean {
  const override = configValue === 'forced' ? undefined : parse(deviceOverride.get());
  return typeof override === 'boolean' ? override : ['forced', 'enabled'].includes(configValue);
}

export function setRosterStreamSsoEnabled(isEnabled: boolean): void {
  deviceOverride.set(JSON.stringify(isEnabled));
}

/**
 * While somebody signs in elsewhere, a phone may close the application and clear its session
 * storage.
 */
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

/** Returns undefined for a missing or invalid text. */
function parse(text: string | null | undefined): unknown {
  try {
    return text ? JSON.parse(text) : undefined;
  } catch {
    return undefined;
  }
}
