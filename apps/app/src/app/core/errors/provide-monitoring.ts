import type { Provider } from '@angular/core';
import { HostedMonitoring } from '#platform/monitoring/hosted-monitoring.ts';
import { Monitoring } from '#platform/monitoring/monitoring.ts';
import type { EnvironmentConfig } from '#app/core/config/environment-config.ts';

/** Without a service that collects errors, they appear in the console. */
export function provideMonitoring({ errorMonitoringDsn, version }: EnvironmentConfig): Provider[] {
  if (!errorMonitoringDsn) return [];
  const useValue = new HostedMonitoring({ dsn: errorMonitoringDsn, version });
  return [{ provide: Monitoring, useValue }];
}
