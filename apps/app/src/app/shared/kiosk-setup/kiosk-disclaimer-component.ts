/*
 * Shows what a school has to consider before it uses a kiosk, and passes the decision to whoever
 * opened the modal. The two buttons only close the overlay with different actions, and nothing is
 * saved here. `KioskDisclaimerService` waits for the result and changes the setting if needed.
 */
import { Component, inject } from '@angular/core';
import { SlBtnComponent } from '#ui/button/sl-btn-component.ts';
import { ModalOverlayActionType } from '#ui/overlay/modal-overlay-config.ts';
import { ModalOverlayRef } from '#ui/overlay/modal-overlay-ref.ts';
import { SlOverlayPrimaryComponent } from '#ui/overlay/sl-overlay-primary-component.ts';
import { KioskDisclaimerMessages } from './kiosk-disclaimer-messages.ts';

/** Closes with SUBMIT only if the user accepts the disclaimer. */
@Component({
  selector: 'sl-kiosk-disclaimer',
  imports: [SlBtnComponent, SlOverlayPrimaryComponent],
  template: `
    <sl-overlay-primary size="auto" titleIcon="sl-warning" [overlayTitle]="messages.WARNING_TITLE">
      <ol>
        <li>{{ messages.DEVICE_SECURITY }}</li>
        <li>{{ messages.PHYSICAL_SECURITY }}</li>
        <li>{{ messages.USER_TRAINING }}</li>
        <li>{{ messages.DATA_PRIVACY }}</li>
      </ol>
      <h2 class="header-xs">{{ messages.DISCLAIMER_TITLE }}</h2>
      <p>{{ messages.DISCLAIMER_BODY }}</p>
      <ng-template #overlayFooter>
        <sl-btn variant="text" (pressed)="overlay.close(actions.CLOSE)">
          {{ messages.CANCEL_BUTTON }}
        </sl-btn>
        <sl-btn (pressed)="overlay.close(actions.SUBMIT)">{{ messages.ACCEPT_BUTTON }}</sl-btn>
      </ng-template>
    </sl-overlay-primary>
  `,
  styles: `
    ol {
      margin: 0 0 1.5rem;
      padding-left: 1.25rem;
      list-style: decimal;
    }
    li + li,
    p {
      margin-top: 0.5rem;
    }
  `,
})
export class KioskDisclaimerComponent {
  /**
   * The action given to `close` reaches the opener as the `type` of the result.
   */
  protected readonly overlay = inject(ModalOverlayRef);
  /**
   * A template can read only members of its class, so the imported action types and texts are
   * exposed as fields.
   */
  protected readonly actions = ModalOverlayActionType;
  protected readonly messages = KioskDisclaimerMessages;
}
