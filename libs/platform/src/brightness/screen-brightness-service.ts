import { Service, inject } from '@angular/core';
import { phoneShell } from '../device/phone-shell.ts';
import { Monitoring } from '../monitoring/monitoring.ts';

const FULL_BRIGHTNESS = 1;

/** The brightness of a phone's screen. Browsers offer no way to change it. */
@Service()
export class ScreenBrightnessService {
  private readonly monitoring = inject(Monitoring);
  private cached: number | undefined;
  /**
   * Steps run in order. Otherwise a screen that reopens quickly would remember full brightness as
   * the user's own setting.
   */
  private steps: Promise<unknown> = Promise.resolve();

  /** Turns the screen fully up until the returned function is called. Failures are only reported. */
  brighten(): () => void {
    if (!this.deviceSupportsBrightnessChange()) return () => undefined;
    const queue = (step: () => Promise<unknown>) => {
      this.steps = this.steps.then(step).catch(() => undefined);
    };
    queue(async () => {
      await this.cacheUsersBrightness();
      await this.setBrightness(FULL_BRIGHTNESS);
    });
    return () => queue(() => this.revertBrightness());
  }

  private deviceSupportsBrightnessChange() {
    return phoneShell.cordova?.plugins?.brightness;
  }

  private async cacheUsersBrightness(): Promise<void> {
    this.cached = await this.call<number>('Issue with caching brightness', (resolve, reject) =>
      this.deviceSupportsBrightnessChange()!.getBrightness(resolve, reject),
    );
  }

  private setBrightness(level: number): Promise<unknown> {
    return this.call('_Setting brightness error', (resolve, reject) =>
      this.deviceSupportsBrightnessChange()!.setBrightness(level, resolve, reject),
    );
  }

  private async revertBrightness(): Promise<void> {
    if (this.cached !== undefined) await this.setBrightness(this.cached);
  }

  private call<T>(
    failure: string,
    plugin: (resolve: (value: T) => void, reject: (error: unknown) => void) => void,
  ): Promise<T> {
    return new Promise<T>(plugin).catch((cause: unknown) => {
      this.monitoring.capture(new Error(failure, { cause }));
      throw cause;
    });
  }
}
