import { phoneShell } from '../device/phone-shell.ts';

const BAR_COLOR = '#003366';

export type AuthSdk = typeof import('./browser-auth-sdk.ts');

/** The vendor has one library for browsers, and one that needs the plugins of the phone shell. */
export async function loadAuthSdk(): Promise<AuthSdk> {
  if (!phoneShell.cordova) return import('./browser-auth-sdk.ts');
  await new Promise(resolve => document.addEventListener('deviceready', resolve));
  installBrowserTab();
  // Its types differ only in private members.
  return (await import('./shell-auth-sdk.ts')) as unknown as AuthSdk;
}

/** The library needs a plugin that the shell lacks, so this replaces it with another one. */
function installBrowserTab(): void {
  const { cordova, SafariViewController: controller } = phoneShell;
  if (!cordova?.plugins) return;
  if (!controller) console.warn('SafariViewController unavailable');
  const browsertab = {
    isAvailable: (callback: (isAvailable: boolean) => void) =>
      controller ? controller.isAvailable(callback) : callback(false),
    openUrl: (url: string) =>
      controller?.show({ url, toolbarColor: BAR_COLOR, barColor: BAR_COLOR }),
    close: () => controller?.hide(),
  };
  Object.assign(cordova.plugins, { browsertab });
}
