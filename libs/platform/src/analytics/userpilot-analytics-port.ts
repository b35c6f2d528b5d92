import { loadScript } from '../load/load-script.ts';
import type { AnalyticsIdentity, AppAnalyticsPort } from './app-analytics-port.ts';

const SDK_URL = 'https://js.userpilot.io/sdk/latest.js';

interface Userpilot {
  identify(userId: string, properties: object): void;
  reload(page: { readonly url: string }): void;
  track(event: string): void;
  trigger(experience: string): void;
}

declare global {
  var userpilot: Userpilot | undefined;
  var userpilotSettings: { readonly token: string } | undefined;
}

/**
 * Loads the vendor's script, which can read the address of the page, with the first page that is
 * reported. Other calls wait until then. If a blocker or a security policy refuses the script,
 * nothing happens.
 */
export class UserpilotAnalyticsPort implements AppAnalyticsPort {
  readonly whenLoaded: Promise<boolean>;
  private readonly sdk: Promise<Userpilot>;
  private load!: () => void;

  constructor(token: string, onFailure: (reason: unknown) => void) {
    this.sdk = new Promise<void>(resolve => (this.load = resolve)).then(() => loadSdk(token));
    this.whenLoaded = this.sdk.then(
      () => true,
      (reason: unknown) => {
        onFailure(reason);
        return false;
      },
    );
  }

  track(id: string): void {
    this.call(userpilot => userpilot.track(id));
  }

  identify({ user, company }: AnalyticsIdentity): void {
    const { userId, firstName: first_name, lastName: last_name, ...others } = user;
    const properties = { ...others, first_name, last_name, company };
    this.call(userpilot => userpilot.identify(userId, properties));
  }

  /** Reports which page is shown now. */
  reload(url: string): void {
    this.load();
    this.call(userpilot => userpilot.reload({ url }));
  }

  openResourceCenter(): void {
    this.call(userpilot => userpilot.trigger('resource_center'));
  }

  private call(use: (userpilot: Userpilot) => void): void {
    this.sdk.then(use, () => undefined);
  }
}

async function loadSdk(token: string): Promise<Userpilot> {
  globalThis.userpilotSettings = { token };
  await loadScript(SDK_URL);
  if (!globalThis.userpilot) throw new Error('The product tours did not start');
  return globalThis.userpilot;
}
