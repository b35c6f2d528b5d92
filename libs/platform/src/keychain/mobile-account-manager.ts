import { Service, inject } from '@angular/core';
import { AppRuntimeService } from '../device/app-runtime-service.ts';
import { phoneShell } from '../device/phone-shell.ts';
import { Monitoring } from '../monitoring/monitoring.ts';

/** Names the entry in the keychain, both as its service and as its account. */
const KEY = 'sorla-account';

export interface SavedCredentials {
  readonly email: string;
  readonly password: string;
}

/**
 * Keeps the address and password of one person in the keychain of an iOS device. Does nothing on
 * other devices.
 */
@Service()
export class MobileAccountManager {
  private readonly runtime = inject(AppRuntimeService);
  private readonly monitoring = inject(Monitoring);
  private initialized: Promise<unknown> | undefined;

  async getCredentials(): Promise<SavedCredentials | undefined> {
    const keychain = await this.keychain();
    const email = (await keychain?.getUserAccount(KEY, null, KEY))?.[KEY];
    if (!keychain || !email) return undefined;
    const password = (await keychain.getPassword(KEY, null, KEY))[KEY] ?? '';
    return { email, password };
  }

  /**
   * The keychain holds one entry, so another person's is removed first, and a new password replaces
   * the old one.
   */
  async saveCredentials({ email, password }: SavedCredentials): Promise<void> {
    const keychain = await this.keychain();
    const saved = await this.getCredentials().catch(() => undefined);
    if (saved && saved.email !== email) await keychain?.removeAccount(KEY, KEY);
    if (saved?.email === email && saved.password !== password) {
      await keychain?.updatePassword(KEY, KEY, password);
    } else {
      await keychain?.setAccount(KEY, KEY, email, password);
    }
  }

  async removeCredentials(): Promise<void> {
    await (await this.keychain())?.removeAccount(KEY, KEY);
  }

  private async keychain() {
    if (!this.runtime.isNativeApp('ios')) return undefined;
    await this.runtime.ready();
    const { AccountManager } = phoneShell;
    if (!AccountManager) console.warn('[AccountManager] The plugin is missing');
    this.initialized ??= AccountManager?.initWithKey(KEY).catch((error: unknown) =>
      this.monitoring.capture(error),
    );
    await this.initialized;
    return AccountManager;
  }
}
