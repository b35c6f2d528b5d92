import { type Provider, inject } from '@angular/core';
import { FirebaseAnalytics } from '#platform/analytics/firebase-analytics.ts';
import { HostedAnalytics, noAnalytics } from '#platform/analytics/hosted-analytics.ts';
import { AppRuntimeService } from '#platform/device/app-runtime-service.ts';
import { DOCUMENTS_HOST } from '#platform/documents/documents-host.ts';
import { HOSTED_PROJECT } from '#platform/identity/hosted-project.ts';
import { HostedRemoteConfig } from '#platform/remote-config/hosted-remote-config.ts';
import { RemoteConfig } from '#platform/remote-config/remote-config.ts';
import type { EnvironmentConfig } from './environment-config.ts';

/**
 * The services beside the backend: those of the configured project, or the stand-ins of a local
 * platform.
 */
export function provideHostedServices(environment: EnvironmentConfig): Provider[] {
  const { firebaseConfig: project, slsrvGatewayHost } = environment;
  // Browsers open at most six connections to a host, so the open stream gets a host of its own.
  const documentsHost = slsrvGatewayHost.replace('://', '://documents.');
  return [
    { provide: DOCUMENTS_HOST, useValue: documentsHost },
    project
      ? [
          { provide: HOSTED_PROJECT, useValue: project },
          {
            provide: HostedAnalytics,
            useFactory: () =>
              inject(AppRuntimeService).isBrowserApp()
                ? new FirebaseAnalytics(project)
                : noAnalytics,
          },
          { provide: RemoteConfig, useFactory: () => new HostedRemoteConfig(project) },
        ]
      : [],
  ];
}
