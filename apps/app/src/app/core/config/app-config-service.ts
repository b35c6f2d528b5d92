import { Service, computed, inject, signal } from '@angular/core';
import { LONGEST_DELAY } from '#platform/load/retry-with-backoff.ts';
import { Monitoring } from '#platform/monitoring/monitoring.ts';
import { RemoteConfig } from '#platform/remote-config/remote-config.ts';
import { ENVIRONMENT_CONFIG, type EnvironmentConfig } from './environment-config.ts';
import { readRemoteConfigValues } from './remote-config-values.ts';

/** Milliseconds before the second attempt. The delay doubles after each one. */
const RETRY_DELAY = 1000;

/**
 * The application's configuration at this moment. Values that are read in a template stay current.
 */
@Service()
export class AppConfigService {
  private readonly environment = inject(ENVIRONMENT_CONFIG);
  private readonly monitoring = inject(Monitoring);
  private readonly remoteConfig = inject(RemoteConfig);
  private readonly remoteValues = signal<Partial<EnvironmentConfig>>({});
  private retry: ReturnType<typeof setTimeout> | undefined;
  private readonly values = computed(() => ({ ...this.environment, ...this.remoteValues() }));

  getValue<K extends keyof EnvironmentConfig>(key: K): EnvironmentConfig[K] {
    return this.values()[key];
  }

  /** Pages don't wait for this: they update when the values arrive. */
  startup(): Promise<void> {
    return this.fetch(this.environment.remoteConfigFetchIntervalMillis);
  }

  refreshConfig(): Promise<void> {
    return this.fetch(0);
  }

  /** After a failure, the last values stay in force until others arrive. */
  private async fetch(minimumInterval: number, retryDelay = RETRY_DELAY): Promise<void> {
    const report = (cause: unknown) => {
      if (retryDelay === RETRY_DELAY)
        this.monitoring.capture(new Error('Error refreshing remote config', { cause }));
      clearTimeout(this.retry);
      const delay = Math.min(retryDelay, LONGEST_DELAY);
      this.retry = setTimeout(() => void this.fetch(minimumInterval, retryDelay * 2), delay);
    };
    try {
      const texts = await this.remoteConfig.fetch(minimumInterval, report);
      const values = readRemoteConfigValues(texts, (key, reason) =>
        this.monitoring.capture(reason, { key }),
      );
      this.remoteValues.set(values);
    } catch (reason) {
      report(reason);
    }
  }
}
