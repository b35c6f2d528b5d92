import { DOCUMENT, Service, inject } from '@angular/core';
import { ensureUrlScheme } from '#domain/url/ensure-url-scheme.ts';
import { AppRuntimeService } from '#platform/device/app-runtime-service.ts';
import { phoneShell } from '#platform/device/phone-shell.ts';
import { SystemAlertSnackBarService } from '#ui/alert/system-alert-snack-bar-service.ts';
import { LinkOpenerMessages } from './link-opener-messages.ts';

/** Opens web addresses outside the application: in another tab, or in the phone's browser. */
@Service()
export class LinkOpenerService {
  private readonly runtime = inject(AppRuntimeService);
  private readonly snackBar = inject(SystemAlertSnackBarService);
  private readonly window = inject(DOCUMENT).defaultView!;

  /** "_self" replaces the application with the address, except in the phone shell. */
  open(typedUrl: string, target: '_blank' | '_self' = '_blank', options?: string): void {
    const url = ensureUrlScheme(typedUrl);
    if (this.runtime.isNativeApp()) this.openInShell(url, options);
    else if (target === '_self') this.window.location.assign(url);
    else this.window.open(url, target, 'noopener');
  }

  openFile(url: string): void {
    // Encodes blanks and the like. Parts that are already encoded stay as they are.
    this.open(new URL(ensureUrlScheme(url)).href, '_blank', 'location=no,enableViewportScale=yes');
  }

  /**
   * Opens a file whose address is still being fetched. The tab opens at once, since browsers allow
   * it only while they handle the press.
   */
  async openFileWhenKnown(address: Promise<string>): Promise<void> {
    const tab = this.runtime.isNativeApp() ? null : this.window.open('', '_blank');
    try {
      const url = await address;
      if (!tab) {
        this.openFile(url);
        return;
      }
      tab.opener = null;
      tab.location.replace(url);
    } catch (error) {
      tab?.close();
      throw error;
    }
  }

  private openInShell(url: string, options: string | undefined): void {
    const opened = phoneShell.cordova?.InAppBrowser?.open(url, '_system', options);
    opened?.addEventListener('loaderror', () => {
      opened.close();
      this.snackBar.error(LinkOpenerMessages.LOAD_ERROR);
    });
  }
}
