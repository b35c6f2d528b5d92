import {
  BrowserClient,
  Scope,
  dedupeIntegration,
  defaultStackParser,
  linkedErrorsIntegration,
  makeFetchTransport,
} from '@sentry/browser';
import type { MonitoringProject } from './hosted-monitoring.ts';

/** Without the integrations that note addresses and clicks: an address may carry a token. */
export function createMonitoringScope({ dsn, version }: MonitoringProject): Scope {
  const client = new BrowserClient({
    dsn,
    release: version,
    environment: environmentOf(version),
    transport: makeFetchTransport,
    stackParser: defaultStackParser,
    integrations: [linkedErrorsIntegration(), dedupeIntegration()],
  });
  const scope = new Scope();
  scope.setClient(client);
  client.init();
  return scope;
}

/** "2.3.0-beta.1" is tried out on stage; what has no proper version comes from a developer. */
function environmentOf(version: string): string {
  const [, prerelease] = /^v?\d+\.\d+\.\d+(-[\w.-]+)?(?:\+[\w.-]+)?$/.exec(version) ?? ['', 'dev'];
  if (prerelease === 'dev') return 'dev';
  return prerelease ? 'stage' : 'production';
}
