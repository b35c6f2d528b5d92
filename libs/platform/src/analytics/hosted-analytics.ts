import { Service } from '@angular/core';

/**
 * Counts what people do, at the provider of the hosted services. A local platform counts nothing.
 */
@Service({
  factory: (): HostedAnalytics => ({
    logEvent: () => undefined,
    setUserProperties: () => undefined,
  }),
})
export abstract class HostedAnalytics {
  abstract logEvent(name: string, parameters: Readonly<Record<string, unknown>>): void;
  abstract setUserProperties(properties: Readonly<Record<string, string>>): void;
}
