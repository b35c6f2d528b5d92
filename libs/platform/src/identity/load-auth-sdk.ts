import { phoneShell } from '../device/phone-shell.ts';

const BAR_COLOR = '#003366';

export type AuthSdk = typeof import('./browser-auth-sdk.ts');

/** The vendor has one library for browsers, and one that needs the plugins of the phone shell. */
export async function loadAuthSdk(): Promise<AuthSdk> {
  if (!phoneShell.cordova) return import('./browser-auth-sdk.ts');
  await new Promise(resolve => document.addEventListener('deviceready', resolve));
  installBrowserTab();
  // Its types are declared anew, and differ in private members only.
  return (await import('./shell-auth-sdk.ts')) as unknown as AuthSdk;
}

/** The library asks for a plugin that the shell lacks; another one does its work. */
function installBrowserTab(): void {
  const { cordova, SafariViewController: controller } = phoneShell;
  if (!cordova?.plugins) return;
  if (!controller) console.warn('SafariViewController unavailable');
  const browsertab = {
    isAvailable: (tell: (isAvailable: boolean) => void) =>
      controller ? controller.isAvailable(tell) : tell(false),
    openUrl: (url: string) =>
      controller?.show({ url, toolbarColor: BAR_COLOR, barColor: BAR_COLOR }),
    close: () => controller?.hide(),
  };
  Object.assign(cordova.plugins, { browsertab });
}
