/*
 * Fetches the settings of a hosted project and returns them all as texts. A failed fetch goes to
 * `report` and does not reject, so the code after it still runs.
 */
import { type FirebaseOptions, initializeApp } from 'firebase/app';
import {
  ensureInitialized,
  fetchAndActivate,
  getAll,
  getRemoteConfig,
} from 'firebase/remote-config';

export async function fetchHostedValues(
  project: FirebaseOptions,
  minimumInterval: number,
  report: (reason: unknown) => void,
): Promise<Record<string, string>> {
  const remoteConfig = getRemoteConfig(initializeApp(project));
  // Has to be set before the fetch, which reads it.
  remoteConfig.settings.minimumFetchIntervalMillis = minimumInterval;
  await fetchAndActivate(remoteConfig).catch(report);
  // Loads the last values from the device. They apply until new ones arrive.
  await ensureInitialized(remoteConfig);
  return Object.fromEntries(
    Object.entries(getAll(remoteConfig)).map(([key, value]) => [key, value.asString()]),
  );
}
