import { Service } from '@angular/core';

type Properties = Readonly<Record<string, unknown>>;

/** Who looks at the guided tours. Students and parents are never identified or named. */
export interface AnalyticsIdentity {
  readonly user: { readonly userId: string } & Properties;
  readonly company: { readonly id: string } & Properties;
}

/** The service of product tours and guidance inside the application. A local platform has none. */
@Service({
  factory: (): AppAnalyticsPort => ({
    track: () => undefined,
    identify: () => undefined,
    openResourceCenter: () => undefined,
    whenLoaded: Promise.resolve(false),
  }),
})
export abstract class AppAnalyticsPort {
  /** Reports that the control with this ID was used. */
  abstract track(id: string): void;
  abstract identify(identity: AnalyticsIdentity): void;
  abstract openResourceCenter(): void;
  /** Resolves to false if the service can't be reached, for example because a filter blocks it. */
  abstract readonly whenLoaded: Promise<boolean>;
}
