import {
  BrowserClient,
  Scope,
  dedupeIntegration,
  defaultStackParser,
  linkedErrorsIntegration,
  makeFetchTransport,
} from '@sentry/browser';
import type { MonitoringProject } from './hosted-monitoring.ts';

/** Leaves out the integrations that record URLs and clicks, since a URL may contain a token. */
export function createMonitoringScope({ dsn, version }: MonitoringProject): Scope {
  const client = new BrowserClient({
    dsn,
    release: version,
    environment: environmentOf(version),
    transport: makeFetchTransport,
    stackParser: defaultStackParser,
    integrations: [linkedErrorsIntegration(), dedupeIntegration()],
    // Otherwise the service stores the user's IP address.
    dataCollection: { userInfo: false },
  });
  const scope = new Scope();
  scope.setClient(client);
  client.init();
  return scope;
}

/**
 * Versions such as "2.3.0-beta.1" run on stage. A build without a proper version is a developer's.
 */
function environmentOf(version: string): string {
  const [, prerelease] = /^v?\d+\.\d+\.\d+(-[\w.-]+)?(?:\+[\w.-]+)?$/.exec(version) ?? ['', 'dev'];
  if (prerelease === 'dev') return 'dev';
  return prerelease ? 'stage' : 'production';
}
