/*
 * Passes the project options it was built with, plus the caller's interval and error callback, to
 * the function that queries the hosted service.
 */
import type { FirebaseOptions } from 'firebase/app';
import type { RemoteConfig } from './remote-config.ts';

/** Loads the vendor's code with the first fetch. */
export class HostedRemoteConfig implements RemoteConfig {
  private readonly project: FirebaseOptions;

  constructor(project: FirebaseOptions) {
    this.project = project;
  }

  async fetch(
    minimumInterval: number,
    report: (reason: unknown) => void,
  ): Promise<Readonly<Record<string, string>>> {
    // Later calls get the same module again, as an import is evaluated once.
    const { fetchHostedValues } = await import('./fetch-hosted-values.ts');
    return fetchHostedValues(this.project, minimumInterval, report);
  }
}
