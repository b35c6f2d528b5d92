/*
 * Reads or requests the camera permission through the shell's plugin and translates the plugin's
 * own status strings into one fixed set of values. Both exported functions end in the same
 * translation, and a rejection from the plugin passes through to their caller.
 */
import type { ValueOf } from '#domain/type/value-of.ts';
import { phoneShell } from '../device/phone-shell.ts';
import { callShell } from './call-shell.ts';

export const CameraAuthorizationStatus = {
  GRANTED: 'GRANTED',
  DENIED: 'DENIED',
  NOT_DETERMINED: 'NOT_DETERMINED',
  /** The phone shell or its permission plugin is absent, so nothing was asked. */
  NO_SHELL: 'NO_SHELL',
  UNKNOWN: 'UNKNOWN',
} as const;
export type CameraAuthorizationStatus = ValueOf<typeof CameraAuthorizationStatus>;

/**
 * Looked up at each call rather than once at import, so a plugin that appears later is still
 * found.
 */
const permissionPlugin = () => phoneShell.cordova?.plugins?.diagnostic;

export async function readCameraPermission(): Promise<CameraAuthorizationStatus> {
  const plugin = permissionPlugin();
  if (!plugin) return CameraAuthorizationStatus.NO_SHELL;
  return toCameraAuthorizationStatus(
    await callShell<string>((ok, fail) => plugin.getCameraAuthorizationStatus(ok, fail)),
  );
}

/** May show the system's permission prompt. */
export async function requestCameraPermission(): Promise<CameraAuthorizationStatus> {
  const plugin = permissionPlugin();
  if (!plugin) return CameraAuthorizationStatus.NO_SHELL;
  return toCameraAuthorizationStatus(
    await new Promise<string>((ok, fail) => plugin.requestCameraAuthorization(ok, fail, true)),
  );
}

function toCameraAuthorizationStatus(status: string): CameraAuthorizationStatus {
  // The strings to compare with come from the plugin itself. Without the plugin `known` is
  // undefined, which equals no string, so the result is UNKNOWN.
  const known = permissionPlugin()?.permissionStatus;
  if (status === known?.GRANTED) return CameraAuthorizationStatus.GRANTED;
  // After a first refusal ("DENIED_ONCE") Android asks again.
  if (status === known?.DENIED_ALWAYS) return CameraAuthorizationStatus.DENIED;
  if (status === known?.NOT_REQUESTED) return CameraAuthorizationStatus.NOT_DETERMINED;
  // Reached by each status not matched above, such as "restricted", so callers get a value instead
  // of an exception.
  console.warn('Unhandled camera authorization status:', status);
  return CameraAuthorizationStatus.UNKNOWN;
}
