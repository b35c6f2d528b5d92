import { Component, inject, resource } from '@angular/core';
import { AppRuntimeService } from '#platform/device/app-runtime-service.ts';
import { FirebaseMessaging } from '#platform/push/firebase-messaging.ts';
import { SlOverlayPrimaryComponent } from '#ui/overlay/sl-overlay-primary-component.ts';
import { AppConfigService } from '#app/core/config/app-config-service.ts';
import { LinkOpenerService } from '#app/core/link-opener/link-opener-service.ts';
import { AboutUsMessages } from './pages-messages.ts';

/** What runs here, who makes it, and on which terms. */
@Component({
  selector: 'sl-about-us',
  imports: [SlOverlayPrimaryComponent],
  templateUrl: './about-us-component.html',
  styles: `
    .status {
      font: var(--sl-type-body-sm);
      color: var(--sl-text-muted);
    }
    h2 {
      margin: 1.5rem 0 0.75rem;
      font: var(--sl-type-header-md);
    }
    p {
      margin-bottom: 0.75rem;
      overflow-wrap: anywhere;
    }
  `,
})
export default class AboutUsComponent {
  private readonly linkOpener = inject(LinkOpenerService);
  private readonly runtime = inject(AppRuntimeService);
  protected readonly config = inject(AppConfigService);
  protected readonly messaging = inject(FirebaseMessaging);

  protected readonly messages = AboutUsMessages;
  protected readonly platform =
    (['ios', 'android'] as const).find(one => this.runtime.isNativeApp(one)) ?? 'browser';
  protected readonly permission = resource({
    loader: () => this.messaging.getPermissionStatus(),
  });
  protected readonly links = [
    { label: this.messages.PRIVACY, url: this.legalPage('privacy-policy') },
    { label: this.messages.TERMS, url: this.legalPage('terms-of-service') },
  ];

  /** The phone shell has one view only, which the page would take. */
  protected openLink(event: Event, url: string): void {
    if (!this.runtime.isNativeApp()) return;
    event.preventDefault();
    this.linkOpener.open(url);
  }

  private legalPage(name: string): string {
    return `${this.config.getValue('app_origin')}/legal/${name}.html`;
  }
}
