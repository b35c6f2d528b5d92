/**
 * A short text that this device keeps, at hand at once. Where the browser forbids storing, it is kept
 * until the page closes.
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
