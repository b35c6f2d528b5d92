import { type ProviderToken, inject } from '@angular/core';
import { keepKeysInComposition } from '#ui/press/keep-keys-in-composition.ts';
import { renderAroundEvents } from '#ui/press/render-around-events.ts';
import { connectEarly } from '#platform/load/connect-early.ts';
import { AppConfigService } from '#app/core/config/app-config-service.ts';
import { AppCountryService } from '#app/core/config/app-country-service.ts';
import { clearInitialOutlets } from './clear-initial-outlets.ts';
import { followAssetHost } from './follow-asset-host.ts';
import { prefetchFirstPage, prefetchFrame } from './load-frame.ts';
import { startSession } from './start-session.ts';
import { supportPageTranslation } from './support-page-translation.ts';

/** Lazily loaded services, by the name under which a failure is reported. */
export type BackgroundServices = Readonly<
  Record<string, () => Promise<ProviderToken<{ startup(): unknown }>>>
>;

/** Runs in order. The first page waits for these steps, so add only what it cannot do without. */
export const BEFORE_FIRST_PAGE: Readonly<Record<string, () => unknown>> = {
  'page translation': supportPageTranslation,
  'early presses': renderAroundEvents,
  'composed words': keepKeysInComposition,
  'first URL': clearInitialOutlets,
  'remote configuration': () => void inject(AppConfigService).startup(),
  'asset host': followAssetHost,
  'web fonts': () => {
    globalThis.SORLA_WEB_FONT_URL = inject(AppConfigService).getValue('webFontUrl');
  },
  'backend connection': () => connectEarly(inject(AppCountryService).apiUrl()),
  'frame code': prefetchFrame,
  session: startSession,
  'first page code': prefetchFirstPage,
};

/** Starts when the first page is shown. Signed-out visitors download these too. */
export const AFTER_FIRST_PAGE: BackgroundServices = {
  'deep links': async () =>
    (await import('#app/core/deep-link/deep-link-service.ts')).DeepLinkService,
  'external links': async () =>
    (await import('../core/link-opener/external-link-service.ts')).ExternalLinkService,
};

/**
 * Starts when the first page is shown and somebody is signed in. A feature's background work belongs here.
 * `startup()` runs once per page load, so the service itself follows a sign-out and the next sign-in.
 */
export const AFTER_SIGN_IN: BackgroundServices = {
  'first-use screens': async () =>
    (await import('#app/account/welcome/ftue-service.ts')).FtueService,
  'real-time events': async () =>
    (await import('../session/realtime-events/generic-realtime-event-handler.ts'))
      .GenericRealtimeEventHandler,
  'hall-pass requests': async () =>
    (await import('../school/hall-pass/requests/hall-pass-realtime-handler.ts'))
      .HallPassRealtimeHandler,
  'open Sorla': async () => (await import('../session/open-sorla-service.ts')).OpenSorlaService,
  'own ID': async () => (await import('../tools/student-id/own-id-service.ts')).OwnIdService,
  'screen readers': async () =>
    (await import('../shell/screen-reader/screen-reader-service.ts')).ScreenReaderService,
  'service worker': async () => (await import('./app-updater-service.ts')).AppUpdaterService,
  'sign-out': async () => (await import('../session/auth/sign-out-questions.ts')).SignOutQuestions,
  'start-up data': async () => (await import('./startup-service.ts')).StartupService,
};
