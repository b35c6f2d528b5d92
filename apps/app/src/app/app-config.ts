/*
 * Builds the root providers of the app from two values that the caller passes in, the environment
 * and the identity. Since both are ready-made values, they can be injected from the start, also by
 * `startUp`, which runs as an app initializer. The auth and sorla features register on the root
 * store, and their effects run beside them. Some features are provided as functions that import
 * their code on demand, which keeps it out of the first load.
 */
import { LocationStrategy } from '@angular/common';
import {
  type ApplicationConfig,
  ErrorHandler,
  provideAppInitializer,
  provideBrowserGlobalErrorListeners,
} from '@angular/core';
import {
  TitleStrategy,
  provideRouter,
  withComponentInputBinding,
  withInMemoryScrolling,
  withNavigationErrorHandler,
  withRouterConfig,
} from '@angular/router';
import { provideEffects } from '@ngrx/effects';
import { provideState, provideStore } from '@ngrx/store';
import { Identity } from '#platform/identity/identity.ts';
import { LayerLocationStrategy } from '#ui/back/layer-location-strategy.ts';
import { APP_ROUTES } from './app-routes.ts';
import { provideDatePresets } from './admin/date-presets/provide-date-presets.ts';
import { provideAnalytics } from './core/analytics/provide-analytics.ts';
import { provideGrpcTransport } from './core/call/provide-grpc-transport.ts';
import { provideHostedServices } from './core/config/provide-hosted-services.ts';
import { provideMonitoring } from './core/errors/provide-monitoring.ts';
import { ENVIRONMENT_CONFIG, type EnvironmentConfig } from './core/config/environment-config.ts';
import { SlErrorHandler } from './core/errors/sl-error-handler.ts';
import { handleNavigationError } from './start-up/handle-navigation-error.ts';
import { startUp } from './start-up/start-up.ts';
import { provideFileUploader } from './shared/file-upload/provide-file-uploader.ts';
import { NOTIFICATION_HANDLERS } from './shared/notifications/notification-handlers.ts';
import { CONTENT_MENU } from './community/content/content-kind.ts';
import { provideCategories } from './shared/group-data/provide-categories.ts';
import { providePeopleSelector } from './shared/people-selector/provide-people-selector.ts';
import { providePeopleSources } from './shared/people-data/provide-people-sources.ts';
import { provideRestrictionSource } from './shared/restriction/provide-restriction-source.ts';
import { authEffects } from '#app/session/auth-effects.ts';
import { authFeature } from '#app/session/auth-store.ts';
import { sorlaEffects } from '#app/session/sorla-effects.ts';
import { sorlaFeature } from '#app/session/sorla-store.ts';
import { provideSignInAgain } from './session/auth/provide-sign-in-again.ts';
import { provideSorlaChoice } from './session/sorla-switcher/provide-sorla-choice.ts';
import { PageTitleStrategy } from '#app/shell/page-title/page-title-strategy.ts';

/**
 * With `paramsInheritanceStrategy: 'always'`, a nested page sees the parameters and data of all
 * its parent routes, and the component input binding can then fill its inputs from them.
 * `resolveNavigationPromiseOnError` makes a failed navigation resolve to false, so callers that
 * ignore the promise cause no unhandled rejection. The page title strategy uses `useExisting` so
 * that code that injects `PageTitleStrategy` itself shares the router's instance.
 */
export const appConfig = (
  environment: EnvironmentConfig,
  identity: Identity,
): ApplicationConfig => ({
  providers: [
    provideBrowserGlobalErrorListeners(),
    { provide: ErrorHandler, useClass: SlErrorHandler },
    { provide: ENVIRONMENT_CONFIG, useValue: environment },
    { provide: Identity, useValue: identity },
    provideGrpcTransport(),
    provideMonitoring(environment),
    provideHostedServices(environment),
    provideAnalytics(environment),
    provideStore(),
    provideState(authFeature),
    provideState(sorlaFeature),
    provideEffects(authEffects, sorlaEffects),
    providePeopleSources(),
    provideRestrictionSource(),
    provideFileUploader(),
    provideCategories(),
    provideDatePresets(),
    {
      provide: CONTENT_MENU,
      // The injected value is this function, not the service. Nothing is imported until somebody
      // calls it, and it then resolves to the class, which still has to be injected. A static
      // import of that file here would undo this.
      useValue: async () =>
        (await import('#app/community/content-menu/content-context-menu-service.ts'))
          .ContentContextMenuService,
    },
    providePeopleSelector(),
    {
      provide: NOTIFICATION_HANDLERS,
      // Resolves to the registry class on the first call, as `CONTENT_MENU` does with its service.
      useValue: async () =>
        (await import('./notification-handler-registry.ts')).NotificationHandlerRegistry,
    },
    provideSignInAgain(),
    provideSorlaChoice(),
    provideAppInitializer(startUp),
    provideRouter(
      APP_ROUTES,
      withComponentInputBinding(),
      withInMemoryScrolling({ anchorScrolling: 'enabled', scrollPositionRestoration: 'enabled' }),
      withNavigationErrorHandler(handleNavigationError),
      withRouterConfig({
        onSameUrlNavigation: 'reload',
        paramsInheritanceStrategy: 'always',
        resolveNavigationPromiseOnError: true,
      }),
    ),
    { provide: LocationStrategy, useClass: LayerLocationStrategy },
    { provide: TitleStrategy, useExisting: PageTitleStrategy },
  ],
});
