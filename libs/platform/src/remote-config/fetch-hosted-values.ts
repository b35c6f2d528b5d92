import { type FirebaseOptions, initializeApp } from 'firebase/app';
import { fetchAndActivate, getAll, getRemoteConfig } from 'firebase/remote-config';

export async function fetchHostedValues(
  project: FirebaseOptions,
  minimumInterval: number,
): Promise<Record<string, string>> {
  const remoteConfig = getRemoteConfig(initializeApp(project));
  remoteConfig.settings.minimumFetchIntervalMillis = minimumInterval;
  await fetchAndActivate(remoteConfig);
  return Object.fromEntries(
    Object.entries(getAll(remoteConfig)).map(([key, value]) => [key, value.asString()]),
  );
}
