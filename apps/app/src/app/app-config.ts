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
import { Identity } from '#platform/identity';
import { APP_ROUTES } from './app-routes.ts';
import { provideAnalytics } from './core/analytics/provide-analytics.ts';
import { provideGrpcTransport } from './core/call/index.ts';
import { provideHostedServices } from './core/config/provide-hosted-services.ts';
import { provideMonitoring } from './core/errors/provide-monitoring.ts';
import { ENVIRONMENT_CONFIG, type EnvironmentConfig, SlErrorHandler } from './core/index.ts';
import { handleNavigationError, startUp } from './core/start-up/index.ts';
import { provideFileUploader } from './file-upload/provide-file-uploader.ts';
import { PeopleSelectorFormRegistry } from './people-selector-form-registry.ts';
import { providePeopleSelector } from './people-selector/provide-people-selector.ts';
import { providePeopleSources } from './people/provide-people-sources.ts';
import { provideRestrictionSource } from './restriction/provide-restriction-source.ts';
import { SelectionAssignerRegistry } from './selection-assigner-registry.ts';
import { provideSelectionAssigner } from './selection-assigner/provide-selection-assigner.ts';
import { authEffects, authFeature, sorlaEffects, sorlaFeature } from './session/index.ts';
import { provideSorlaChoice } from './session/sorla-switcher/provide-sorla-choice.ts';
import { PageTitleStrategy } from './shell/page-title/index.ts';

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
    providePeopleSelector(PeopleSelectorFormRegistry),
    provideSelectionAssigner(SelectionAssignerRegistry),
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
    { provide: TitleStrategy, useExisting: PageTitleStrategy },
  ],
});
