import type { Provider } from '@angular/core';
import { HostedMonitoring, Monitoring } from '#platform/monitoring';
import type { EnvironmentConfig } from '#app/core/config';

/** Where no service collects errors, the console tells them. */
export function provideMonitoring({ errorMonitoringDsn, version }: EnvironmentConfig): Provider[] {
  if (!errorMonitoringDsn) return [];
  const useValue = new HostedMonitoring({ dsn: errorMonitoringDsn, version });
  return [{ provide: Monitoring, useValue }];
}
