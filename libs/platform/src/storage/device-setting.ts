/**
 * A short text that is kept on this device and can be read synchronously. Where the browser forbids
 * storage, it lasts until the page closes.
 */
export class DeviceSetting {
  private readonly key: string;
  private unstored: string | undefined;

  constructor(key: string) {
    this.key = key;
  }

  get(): string | undefined {
    try {
      return this.unstored ?? localStorage.getItem(this.key) ?? undefined;
    } catch {
      return this.unstored;
    }
  }

  set(value: string): void {
    try {
      localStorage.setItem(this.key, value);
      this.unstored = undefined;
    } catch {
      this.unstored = value;
    }
  }
}
