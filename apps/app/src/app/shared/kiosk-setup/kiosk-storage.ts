import { Service, signal } from '@angular/core';
import { DeviceSetting } from '#platform/storage/device-setting.ts';

interface KioskRecord {
  /** True when the setup is complete and students use the device. */
  readonly isKioskMode?: boolean;
  readonly selectedCategory?: string | null;
  readonly audioEnabled?: boolean;
  readonly hallPassTableEnabled?: boolean;
  /** The keys of the offers that were chosen during setup. */
  readonly offerKeys?: readonly string[];
}

/** This device's kiosk setup. It survives reloads and restarts. */
@Service()
export class KioskStorage {
  private readonly setting = new DeviceSetting('kiosk');
  private readonly record = signal(this.read());

  readonly get = this.record.asReadonly();

  /** Changes these keys and keeps the others. */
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
