import { Service, signal } from '@angular/core';
import { DeviceSetting } from '#platform/storage/device-setting.ts';

interface KioskRecord {
  /** The setup is finished, and students use the device. */
  readonly isKioskMode?: boolean;
  readonly selectedCategory?: string | null;
  readonly audioEnabled?: boolean;
  readonly hallPassTableEnabled?: boolean;
  /** The keys of the offers that were chosen during setup. */
  readonly offerKeys?: readonly string[];
}

/** How this device is set up as a kiosk. It survives reloads and restarts. */
@Service()
export class KioskStorage {
  private readonly setting = new DeviceSetting('kiosk');
  private readonly record = signal(this.read());

  readonly get = this.record.asReadonly();

  /** Leaves the other keys as they are. */
  set(changes: KioskRecord): void {
    this.write({ ...this.record(), ...changes });
  }

  clear(): void {
    this.write({});
  }

  private write(record: KioskRecord): void {
    this.record.set(record);
    this.setting.set(JSON.stringify(record));
  }

  private read(): KioskRecord {
    try {
      return { ...(JSON.parse(this.setting.get() ?? '{}') as KioskRecord) };
    } catch {
      return {};
    }
  }
}
