import { Service } from '@angular/core';
import { LoginManager } from '#generated/services/login_manager';
import { grpcClient } from '#wire/client';
import { expectOk } from '#wire/status';

/** The PIN that keeps a device in the kiosk. */
@Service()
export class KioskPinService {
  private readonly loginManager = grpcClient(LoginManager);

  async validatePin(pin: string): Promise<boolean> {
    return (await this.loginManager.validateKioskPin({ pin })).valid;
  }

  /** Has it mailed to whoever set up the device. */
  async requestPin(): Promise<void> {
    await expectOk(this.loginManager.forgotKioskPin({}));
  }
}
