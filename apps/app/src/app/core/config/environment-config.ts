import { InjectionToken } from '@angular/core';
import type { HostedProject } from '#platform/identity/create-identity.ts';
import { retryWithBackoff } from '#platform/load/retry-with-backoff.ts';
import { DeviceSetting } from '#platform/storage/device-setting.ts';
import type { TagManagerContainer } from '#platform/tag-manager/start-tag-manager.ts';
import { AppCountry, type CountryAppUrlsEntry } from './app-country.ts';

const keptFile = new DeviceSetting('configFile');
/** How long a start that could use the kept file waits for the current one, in milliseconds. */
const LONGEST_WAIT = 10_000;
/** Without a kept file, the start asks again. The delay, in milliseconds, doubles after each attempt. */
const RETRIES = 3;
const RETRY_DELAY = 500;

/** The client's configuration. Read it through `AppConfigService`, which applies later changes. */
export interface EnvironmentConfig {
  readonly version: string;
  /** "live", "stage" or "dev" */
  readonly environment: string;
  /** The backend's host, for regions without a host of their own. */
  readonly slsrvGatewayHost: string;
  /** The address of this application, for links that are opened outside of it. */
  readonly app_origin: string;
  readonly assetUrlPrefix: string;
  readonly countryAppUrls: readonly CountryAppUrlsEntry[];
  readonly idBucket: string;
  readonly suggestionUrl: string;
  /** The folder of the films that greet new users. Empty if there are none. */
  readonly ftueVideoFolder: string;

  /** Absent if local stand-ins replace the hosted services. */
  readonly firebaseConfig?: HostedProject;
  readonly firebase?: { readonly useEmulator?: boolean };
  /** The project at the service that collects errors. */
  readonly errorMonitoringDsn?: string;
  /**
   * The service that delivers the fonts of banner headlines. The name of the font is appended.
   * Absent if the client asks no service.
   */
  readonly webFontUrl?: string;
  /** Absent if no tag manager is used. */
  readonly gtm?: TagManagerContainer;
  /** The account at the service of product tours. */
  readonly userpilotAnalyticsToken?: string;

  /** The tour that introduces My Class, in base64. Empty if there is none. */
  readonly quickStartTourId: string;

  /** The help pages for users who have no product tours. */
  readonly helpCenterUrl: string;
  /** Films for teachers. Empty if there are none. */
  readonly teacherResourcesUrl: string;
  /** The public pages of the crisis lines on the back of the ID card. */
  readonly crisisUrls: Readonly<Record<'lifeline' | 'lifelineChat' | 'domesticViolence', string>>;
  /** The address of the application's makers. */
  readonly contactEmail: string;
  /** The makers' mission statement, in paragraphs. */
  readonly missionStatement: readonly string[];

  /** Users of older versions are asked to update. */
  readonly minimumVersion: string;
  readonly iosAppStoreUrl: string;
  readonly androidAppStoreUrl: string;
  /** In milliseconds. */
  readonly remoteConfigFetchIntervalMillis: number;
  readonly notificationsReminderDuration: number;
  /** The collection with the join codes that lack the prefix of their region. */
  readonly joinCodeCollection: string;
  readonly disableBranchTracking: boolean;
  readonly REMOTE_DEBUG: string;

  readonly clever: {
    readonly clientId: string;
    /** The host of its sign-in page. */
    readonly host: string;
    /** The district whose people may sign in while `devMode` is on. */
    readonly devDistrictId?: string;
    readonly devMode: boolean;
    readonly loginEnabled: boolean;
    readonly redirectUri: string;
  };
  readonly cleverEnableLogin: boolean;
  readonly classLinkSSOEnabled: boolean;
  readonly rosterStreamSSO: {
    readonly clientId: string;
    readonly host: string;
    readonly callbacks: Readonly<Record<'browser' | 'ios' | 'android', string>>;
  };
  /** "forced", "enabled" or anything else */
  readonly rosterStreamSSOEnabled: string;

  readonly kioskEnabled: boolean;
  readonly kioskLogoutRequiresPin: boolean;
  readonly studentScheduleEnabled: boolean;
  readonly bellScheduleEnabled: boolean;
}

export const ENVIRONMENT_CONFIG = new InjectionToken<EnvironmentConfig>('ENVIRONMENT_CONFIG');

/**
 * Applies where the deployment's file has no value. Without any file, the client calls the host
 * that served it.
 */
const builtIn = ({
  slsrvGatewayHost = location.origin,
  assetUrlPrefix = `${location.origin}/`,
  idBucket = '',
  suggestionUrl = '',
}: Partial<EnvironmentConfig> = {}): EnvironmentConfig => ({
  version: '',
  environment: 'live',
  slsrvGatewayHost,
  app_origin: location.origin,
  assetUrlPrefix,
  countryAppUrls: Object.values(AppCountry).map(country => ({
    country,
    apiUrl: slsrvGatewayHost,
    cdnUrl: assetUrlPrefix,
    suggestionUrl,
    idBucket,
    pinPrefix: [],
    sorlaJoinCodePrefix: [],
  })),
  idBucket,
  suggestionUrl,
  quickStartTourId: '',
  helpCenterUrl: '',
  teacherResourcesUrl: '',
  crisisUrls: {
    lifeline: 'https://988lifeline.org',
    lifelineChat: 'https://988lifeline.org/chat',
    domesticViolence: 'https://www.thehotline.org',
  },
  contactEmail: '',
  missionStatement: [],
  ftueVideoFolder: '',
  minimumVersion: '',
  iosAppStoreUrl: '',
  androidAppStoreUrl: '',
  remoteConfigFetchIntervalMillis: 3_600_000,
  notificationsReminderDuration: 704_800_000,
  joinCodeCollection: 'JoinCodeCountry',
  disableBranchTracking: true,
  REMOTE_DEBUG: '',
  clever: {
    clientId: '',
    host: 'https://clever.com',
    devMode: false,
    loginEnabled: false,
    redirectUri: '',
  },
  cleverEnableLogin: false,
  classLinkSSOEnabled: false,
  rosterStreamSSO: { clientId: '', host: '', callbacks: { browser: '', ios: '', android: '' } },
  rosterStreamSSOEnabled: 'disabled',
  kioskEnabled: false,
  kioskLogoutRequiresPin: true,
  studentScheduleEnabled: false,
  bellScheduleEnabled: false,
});

/** Overrides the built-in values with those of the deployment's "/config.json". It never fails. */
export async function loadConfigJson(): Promise<EnvironmentConfig> {
  const file = await loadFile();
  const config = { ...builtIn(file), ...file };
  if (!config.firebase?.useEmulator || !config.firebaseConfig) return config;
  console.warn('Firebase emulator enabled');
  return { ...config, firebaseConfig: { ...config.firebaseConfig, useEmulator: true } };
}

/** Without the file, people would be signed out, so the last good one replaces a file that doesn't arrive. */
async function loadFile(): Promise<Partial<EnvironmentConfig>> {
  const kept = keptFile.get();
  try {
    if (!kept) return await retryWithBackoff(fetchFile, RETRIES, RETRY_DELAY);
    const timeout = new Promise<never>((_, reject) => {
      setTimeout(() => reject(new Error('Timed out')), LONGEST_WAIT);
    });
    return await Promise.race([fetchFile(), timeout]);
  } catch (error) {
    // eslint-disable-next-line no-console -- monitoring is configured by this file
    console.error('[EnvironmentConfig]', error);
    // This build may be newer than the kept version, which would ask people to update.
    return kept ? { ...(JSON.parse(kept) as object), version: '' } : {};
  }
}

async function fetchFile(): Promise<Partial<EnvironmentConfig>> {
  const response = await fetch('/config.json');
  // The deployment has no file, so asking again wouldn't help.
  if (response.status === 404 && !keptFile.get()) return {};
  const text = await response.text();
  const file: unknown = JSON.parse(text);
  if (response.status !== 200 || !file || typeof file !== 'object')
    throw new Error(`No configuration: ${response.status}`);
  keptFile.set(text);
  return file;
}
