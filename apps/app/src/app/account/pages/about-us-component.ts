import { Component, inject, resource } from '@angular/core';
import { AppRuntimeService } from '#platform/device/app-runtime-service.ts';
import { FirebaseMessaging } from '#platform/push/firebase-messaging.ts';
import { SlOverlayPrimaryComponent } from '#ui/overlay/sl-overlay-primary-component.ts';
import { AppConfigService } from '#app/core/config/app-config-service.ts';
import { LegalLinkDirective } from '#app/account/landing/legal-link-directive.ts';
import { AboutUsMessages } from './pages-messages.ts';

/** Shows the version, the makers and the legal pages. */
@Component({
  selector: 'sl-about-us',
  imports: [LegalLinkDirective, SlOverlayPrimaryComponent],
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
  private readonly runtime = inject(AppRuntimeService);
  protected readonly config = inject(AppConfigService);
  protected readonly messaging = inject(FirebaseMessaging);

  protected readonly messages = AboutUsMessages;
  protected readonly platform =
    (['ios', 'android'] as const).find(one => this.runtime.isNativeApp(one)) ?? 'browser';
  protected readonly permission = resource({
    loader: () => this.messaging.getPermissionStatus(),
  });
}
