import { type Provider, inject } from '@angular/core';
import { FirebaseAnalytics, HostedAnalytics } from '#platform/analytics';
import { Documents, HostedDocuments, LocalDocuments } from '#platform/documents';
import { FileStorage, HostedFileStorage } from '#platform/file-storage';
import { HOSTED_PROJECT, Identity } from '#platform/identity';
import { HostedRemoteConfig, RemoteConfig } from '#platform/remote-config';
import type { EnvironmentConfig } from './environment-config.ts';

/** Services beside the backend: those of the configured project, else the stand-ins of a local platform. */
export function provideHostedServices(environment: EnvironmentConfig): Provider[] {
  const { firebaseConfig: project, slsrvGatewayHost } = environment;
  // Browsers open at most six connections to a host, so the open stream gets a host of its own.
  const documentsHost = slsrvGatewayHost.replace('://', '://documents.');
  return [
    {
      provide: Documents,
      useFactory: () =>
        project
          ? new HostedDocuments(project)
          : new LocalDocuments(documentsHost, inject(Identity)),
    },
    project
      ? [
          { provide: HOSTED_PROJECT, useValue: project },
          { provide: FileStorage, useFactory: () => new HostedFileStorage(project) },
          { provide: HostedAnalytics, useFactory: () => new FirebaseAnalytics(project) },
          { provide: RemoteConfig, useFactory: () => new HostedRemoteConfig(project) },
        ]
      : [],
  ];
}
