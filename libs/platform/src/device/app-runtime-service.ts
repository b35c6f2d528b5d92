import { DOCUMENT, Service, inject } from '@angular/core';
import { hasHomeButton } from './has-home-button.ts';
import { phoneShell } from './phone-shell.ts';

/** The phone shell puts its own name into the user agent. */
const SHELL = /com\.sorla\.app/i;
const PLATFORMS = { android: /android/i, ios: /ipad|iphone|ipod|\bios\b/i };
const ATTRIBUTES = { homebutton: hasHomeButton };

export type MobilePlatform = keyof typeof PLATFORMS;

export interface DeviceInfo {
  readonly userAgent: string;
  readonly model?: string;
  readonly uuid?: string;
}

/** Whether the application runs in a browser or in the phone shell, and on what. */
@Service()
export class AppRuntimeService {
  private readonly document = inject(DOCUMENT);
  private readonly userAgent = this.document.defaultView?.navigator.userAgent ?? '';
  private readonly shellReady = new Promise(resolve =>
    this.document.addEventListener('deviceready', resolve, { once: true }),
  );

  isNativeApp(platform?: MobilePlatform): boolean {
    return SHELL.test(this.userAgent) && this.isOn(platform);
  }

  isBrowserApp(platform?: MobilePlatform): boolean {
    return !SHELL.test(this.userAgent) && this.isOn(platform);
  }

  async hasAttribute(attribute: keyof typeof ATTRIBUTES): Promise<boolean> {
    const { model = '' } = await this.getDeviceInfo();
    return ATTRIBUTES[attribute](model);
  }

  async getDeviceInfo(): Promise<DeviceInfo> {
    const { userAgent } = this;
    await this.ready();
    return { ...phoneShell.device, userAgent };
  }

  /** Resolves when the shell's plugins can be used, and at once in a browser. */
  async ready(): Promise<void> {
    if (this.isNativeApp()) await this.shellReady;
  }

  private isOn(platform: MobilePlatform | undefined): boolean {
    return !platform || PLATFORMS[platform].test(this.userAgent);
  }
}
