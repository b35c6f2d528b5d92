import type { EnvironmentConfig } from './environment-config.ts';

const text = (value: string) => value;
const flag = (value: string) => ['true', '1', 'yes', 'on'].includes(value.toLowerCase());
const json = (value: string) => JSON.parse(value) as never;
const number = (value: string) => {
  const read = Number(value);
  if (!value.trim() || Number.isNaN(read)) throw new Error('Not a number');
  return read;
};

/**
 * The settings that can be changed without a deployment, each with the function that parses its
 * text.
 */
const READERS: { readonly [K in keyof EnvironmentConfig]?: (value: string) => unknown } = {
  REMOTE_DEBUG: text,
  androidAppStoreUrl: text,
  assetUrlPrefix: text,
  bellScheduleEnabled: flag,
  classLinkSSOEnabled: flag,
  cleverEnableLogin: flag,
  countryAppUrls: json,
  disableBranchTracking: flag,
  environment: text,
  idBucket: text,
  iosAppStoreUrl: text,
  joinCodeCollection: text,
  kioskEnabled: flag,
  kioskLogoutRequiresPin: flag,
  minimumVersion: text,
  notificationsReminderDuration: number,
  rosterStreamSSO: json,
  rosterStreamSSOEnabled: text,
  slsrvGatewayHost: text,
  studentScheduleEnabled: flag,
  suggestionUrl: text,
  version: text,
};

/** Leaves out a text that can't be parsed, so that the configured value stays in force. */
export function readRemoteConfigValues(
  texts: Readonly<Record<string, string>>,
  onUnreadable: (key: string, reason: unknown) => void,
): Partial<EnvironmentConfig> {
  const values: Record<string, unknown> = {};
  for (const [key, read] of Object.entries(READERS)) {
    const value = texts[key];
    if (value === undefined) continue;
    try {
      values[key] = read(value);
    } catch (reason) {
      onUnreadable(key, reason);
    }
  }
  return values;
}
