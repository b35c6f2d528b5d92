import type { ShellCalendar } from './shell-calendar.ts';
import type { CameraPlugins, ShellPermissions } from './shell-camera.ts';

/** What the phone shell adds to the page, through its plugins. In a browser all of it is absent. */
export interface PhoneShell extends Omit<CameraPlugins, 'plugins'> {
  readonly plugins?: CameraPlugins['plugins'] & { readonly calendar?: ShellCalendar };
  readonly device?: { readonly model?: string; readonly uuid?: string };
  readonly cordova?: {
    readonly InAppBrowser?: {
      open(url: string, target: string, options?: string): ShellWindow;
    };
    readonly plugins?: {
      readonly barcodeScanner?: ShellBarcodeScanner;
      readonly brightness?: ShellBrightness;
      readonly diagnostic?: ShellPermissions;
    };
  };
  /** Shows a page above the application, in the browser of the system. */
  readonly SafariViewController?: {
    isAvailable(onAnswer: (isAvailable: boolean) => void): void;
    show(page: Readonly<Record<'url' | 'toolbarColor' | 'barColor', string>>): void;
    hide(): void;
  };
  /** The keychain of iOS. Reading returns a map with the value under the key. */
  readonly AccountManager?: {
    initWithKey(key: string): Promise<unknown>;
    getUserAccount(service: string, group: null, account: string): Promise<KeychainValue>;
    getPassword(service: string, group: null, account: string): Promise<KeychainValue>;
    setAccount(service: string, account: string, email: string, password: string): Promise<unknown>;
    updatePassword(service: string, account: string, password: string): Promise<unknown>;
    removeAccount(service: string, account: string): Promise<unknown>;
  };
  /** Asks the person to rate the application in the store, and resolves to whether it did. */
  readonly AppReview?: { requestReview(): Promise<boolean> };
  /** Push messages. */
  readonly FirebasePlugin?: ShellPush;
  /** Links that lead into the application. */
  readonly Branch?: {
    initSession(): Promise<object>;
    disableTracking(isDisabled: boolean): Promise<unknown>;
  };
}

type KeychainValue = Readonly<Record<string, string | undefined>>;

interface ShellPush {
  onTokenRefresh(listener: () => void): void;
  onMessageReceived(
    listener: (message: {
      readonly messageType?: string;
      /** Set if the person pressed the notification. */
      readonly tap?: string;
      readonly [key: string]: string | undefined;
    }) => void,
  ): void;
  getToken(onToken: (token: string | null) => void, onError: (reason: string) => void): void;
  hasPermission(onAnswer: (isGranted: boolean) => void, onError: () => void): void;
  grantPermission(onAnswer: (isGranted: boolean) => void, onError: () => void): void;
  unregister(): void;
  getBadgeNumber(onNumber: (count: number | null) => void, onError: (reason: string) => void): void;
  setBadgeNumber(count: number): void;
}

/** Levels go from 0 to 1. */
interface ShellBrightness {
  getBrightness(onLevel: (level: number) => void, onError: (reason: unknown) => void): void;
  setBrightness(
    level: number,
    onDone: (status: unknown) => void,
    onError: (reason: unknown) => void,
  ): void;
}

interface ShellWindow {
  addEventListener(type: 'loaderror', listener: () => void): void;
  close(): void;
}

interface ShellBarcodeScanner {
  scan(
    onResult: (result: { readonly text: string; readonly cancelled: boolean | number }) => void,
    onError: (reason: string) => void,
    options: { readonly formats: string; readonly prompt?: string },
  ): void;
}

export const phoneShell = globalThis as unknown as PhoneShell;
