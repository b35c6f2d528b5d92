import type { FirebaseOptions } from 'firebase/app';
import type { HostedAnalytics } from './hosted-analytics.ts';

/** Loads the vendor's code with the first event. If a blocker refuses it, nothing is counted. */
export class FirebaseAnalytics implements HostedAnalytics {
  private readonly project: FirebaseOptions;
  private sdk: ReturnType<FirebaseAnalytics['load']> | undefined;

  constructor(project: FirebaseOptions) {
    this.project = project;
  }

  logEvent(name: string, parameters: Readonly<Record<string, unknown>>): void {
    this.use(({ analytics, logEvent }) => logEvent(analytics, name, parameters));
  }

  setUserProperties(properties: Readonly<Record<string, string>>): void {
    this.use(({ analytics, setUserProperties }) => setUserProperties(analytics, properties));
  }

  private use(call: (sdk: Awaited<ReturnType<FirebaseAnalytics['load']>>) => void): void {
    this.sdk ??= this.load();
    this.sdk.then(call).catch(() => undefined);
  }

  private async load() {
    const { startAnalytics } = await import('./start-analytics.ts');
    return startAnalytics(this.project);
  }
}
