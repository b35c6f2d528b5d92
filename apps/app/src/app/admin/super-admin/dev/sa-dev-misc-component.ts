/*
 * Shows the configured version and a link that opens the overlay test page.
 */
import { Component, inject } from '@angular/core';
import { RouterLink } from '@angular/router';
import { OverlayOutlet } from '#ui/outlet/overlay-outlet.ts';
import { AppConfigService } from '#app/core/config/app-config-service.ts';
import { DevMessages } from './dev-messages.ts';

@Component({
  selector: 'sl-sa-dev-misc',
  imports: [RouterLink],
  template: `
    <p>{{ messages.VERSION }}: {{ version }}</p>
    <p>
      <a [routerLink]="overlayTest">{{ messages.OVERLAY_TEST }}</a>
    </p>
  `,
})
export default class SaDevMiscComponent {
  protected readonly messages = DevMessages;
  protected readonly version = inject(AppConfigService).getValue('version');
  /**
   * Starts at the root and fills only the named overlay outlet with test/overlay, so the page in
   * the primary outlet stays where it is.
   */
  protected readonly overlayTest = [
    '/',
    { outlets: { [OverlayOutlet.OVERLAY]: ['test', 'overlay'] } },
  ];
}
