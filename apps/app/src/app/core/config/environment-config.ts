import { InjectionToken } from '@angular/core';
import type { HostedProject } from '#platform/identity/create-identity.ts';
import type { TagManagerContainer } from '#platform/tag-manager/start-tag-manager.ts';
import { AppCountry, type CountryAppUrlsEntry } from './app-country.ts';

/** How the client is set up. Read it through `AppConfigService`, which knows later changes. */
export interface EnvironmentConfig {
  readonly version: string;
  /** "live", "stage" or "dev" */
  readonly environment: string;
  /** The host of the backend where no region has one. */
  readonly slsrvGatewayHost: string;
  /** The address of this application, for links that leave it. */
  readonly app_origin: string;
  readonly assetUrlPrefix: string;
  readonly countryAppUrls: readonly CountryAppUrlsEntry[];
  readonly idBucket: string;
  readonly suggestionUrl: string;
  /** Where the films lie that greet new people; empty where there are none. */
  readonly ftueVideoFolder: string;

  /** Absent where local stand-ins take the place of the hosted services. */
  readonly firebaseConfig?: HostedProject;
  readonly firebase?: { readonly useEmulator?: boolean };
  /** The project at the service that collects errors. */
  readonly errorMonitoringDsn?: string;
  /** Absent where no tag manager hears what people do. */
  readonly gtm?: TagManagerContainer;
  /** The account at the service of product tours. */
  readonly userpilotAnalyticsToken?: string;

  /** The tour that introduces My Class, in base64; empty where there is none. */
  readonly quickStartTourId: string;

  /** Where people find help without product tours. */
  readonly helpCenterUrl: string;
  /** Films for teachers; empty where there are none. */
  readonly teacherResourcesUrl: string;
  /** The public pages of the crisis lines on the back of the ID card. */
  readonly crisisUrls: Readonly<Record<'lifeline' | 'lifelineChat' | 'domesticViolence', string>>;
  /** Of those who make the application. */
  readonly contactEmail: string;
  /** What they want with it, in paragraphs. */
  readonly missionStatement: readonly string[];

  /** Older versions ask their users to update. */
  readonly minimumVersion: string;
  readonly iosAppStoreUrl: string;
  readonly androidAppStoreUrl: string;
  /** In milliseconds. */
  readonly remoteConfigFetchIntervalMillis: number;
  readonly notificationsReminderDuration: number;
  /** The collection of join codes that belong to a region without its prefix. */
  readonly joinCodeCollection: string;
  readonly disableBranchTracking: boolean;
  readonly REMOTE_DEBUG: string;

  readonly clever: {
    readonly clientId: string;
    /** Where its sign-in page is. */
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

/** Holds where the deployment's file is silent. Without any file the client calls the host that served it. */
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

/** Puts the deployment's "/config.json" over the built-in values, key by key. It never fails. */
export async function loadConfigJson(): Promise<EnvironmentConfig> {
  try {
    const response = await fetch('/config.json');
    const json: unknown = await response.json();
    const file: Partial<EnvironmentConfig> = json && typeof json === 'object' ? json : {};
    const config = { ...builtIn(file), ...file };
    if (!config.firebase?.useEmulator || !config.firebaseConfig) return config;
    console.warn('Firebase emulator enabled');
    return { ...config, firebaseConfig: { ...config.firebaseConfig, useEmulator: true } };
  } catch (error) {
    // eslint-disable-next-line no-console -- monitoring is configured by this file
    console.error('[EnvironmentConfig]', error);
    return builtIn();
  }
}
