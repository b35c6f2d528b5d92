import { Service } from '@angular/core';

/** Settings that the operators can change without a deployment. */
@Service({ factory: () => new LocalRemoteConfig() })
export abstract class RemoteConfig {
  /**
   * Returns all settings as texts. Values fetched less than `minimumInterval` milliseconds ago are
   * not fetched again. If fetching fails, it reports the reason and returns the last values.
   */
  abstract fetch(
    minimumInterval: number,
    report: (reason: unknown) => void,
  ): Promise<Readonly<Record<string, string>>>;
}

class LocalRemoteConfig extends RemoteConfig {
  override async fetch(): Promise<Readonly<Record<string, string>>> {
    const response = await fetch('/local-platform/remote-config');
    if (!response.ok) throw new Error(`No remote configuration: ${response.status}`);
    return (await response.json()) as Record<string, string>;
  }
}
