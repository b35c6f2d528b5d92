import { Service } from '@angular/core';

/** Used with a local platform and in the phone application. */
export const noAnalytics: HostedAnalytics = {
  logEvent: () => undefined,
  setUserProperties: () => undefined,
};

/** Counts what people do, at the provider of the hosted services. */
@Service({ factory: () => noAnalytics })
export abstract class HostedAnalytics {
  abstract logEvent(name: string, parameters: Readonly<Record<string, unknown>>): void;
  abstract setUserProperties(properties: Readonly<Record<string, string>>): void;
}
