import type { Provider } from '@angular/core';
import { HostedMonitoring } from '#platform/monitoring/hosted-monitoring.ts';
import { Monitoring } from '#platform/monitoring/monitoring.ts';
import type { EnvironmentConfig } from '#app/core/config/environment-config.ts';

/** Where no service collects errors, the console tells them. */
export function provideMonitoring({ errorMonitoringDsn, version }: EnvironmentConfig): Provider[] {
  if (!errorMonitoringDsn) return [];
  const useValue = new HostedMonitoring({ dsn: errorMonitoringDsn, version });
  return [{ provide: Monitoring, useValue }];
}
