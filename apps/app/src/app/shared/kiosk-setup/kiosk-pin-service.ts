import { Injector, Service, inject } from '@angular/core';
import { Router } from '@angular/router';
import { sessionSignal } from '#app/session/session-key.ts';
import { LoginManager } from '#generated/services/login_manager';
import { AppRuntimeService } from '#platform/device/app-runtime-service.ts';
import { reloadApp } from '#platform/page/reload-app.ts';
import { ServerError } from '#ui/failure/server-error.ts';
import { UnsavedChanges } from '#ui/leave/unsaved-changes.ts';
import { grpcClient } from '#wire/client/grpc-client.ts';
import { expectOk } from '#wire/status/expect-ok.ts';
import { KioskStorage } from './kiosk-storage.ts';

/**
 * The PIN with which staff turn a device into a kiosk and leave kiosk mode. Failed calls reject.
 */
@Service()
export class KioskPinService {
  private readonly injector = inject(Injector);
  private readonly loginManager = grpcClient(LoginManager);
  private readonly router = inject(Router);
  private readonly runtime = inject(AppRuntimeService);
  private readonly storage = inject(KioskStorage);
  private readonly unsavedChanges = inject(UnsavedChanges);
  /** Replaced when the person changes, so that a late answer doesn't reach the next one. */
  private readonly held = sessionSignal(() => ({ pin: '' }));

  async fetchPin(): Promise<string> {
    const held = this.held();
    return (held.pin ||= (await this.loginManager.getKioskPin({})).pin);
  }

  async generateNewPin(): Promise<string> {
    const held = this.held();
    return (held.pin = (await this.loginManager.resetKioskPin({})).pin);
  }

  async validatePin(pin: string): Promise<boolean> {
    return (await this.loginManager.validateKioskPin({ pin })).valid;
  }

  /** Requests a mail with the PIN for the person who set up the device. */
  async requestPin(): Promise<void> {
    await expectOk(this.loginManager.forgotKioskPin({}));
  }

  /** Signs in the person's kiosk account in their place, and restarts the application. */
  async enterKioskMode(email: string, pin: string): Promise<void> {
    if (!email || !pin) throw new Error('Email and pin are required');
    // Loaded on demand, because it is needed only while a kiosk is being set up.
    const { AuthService } = await import('#app/session/auth/auth-service.ts');
    const result = await this.injector.get(AuthService).loginToKiosk(email, pin);
    if (!result.success) throw new ServerError(result.reason);
    this.storage.clear();
    await this.router.navigateByUrl('/kiosk');
    this.unsavedChanges.release();
    reloadApp(this.runtime.isNativeApp());
  }
}
