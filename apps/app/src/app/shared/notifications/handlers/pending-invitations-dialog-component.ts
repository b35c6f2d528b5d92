/*
 * Announces waiting invitations over the whole screen, with confetti for as long as the dialog
 * exists. The number arrives as dialog data and stays as it was at opening. The main button closes
 * the dialog and moves on to the invitations, while a click elsewhere just closes it.
 */
import { DIALOG_DATA } from '@angular/cdk/dialog';
import { Component, DestroyRef, inject } from '@angular/core';
import { Router } from '@angular/router';
import { SlBtnComponent } from '#ui/button/sl-btn-component.ts';
import { startFallingConfetti } from '#ui/confetti/start-falling-confetti.ts';
import { LayerTitleDirective } from '#ui/layer/layer-title-directive.ts';
import { SlModal } from '#ui/modal/sl-modal-service.ts';
import { NotificationMessages } from '../notification-messages.ts';

/** Shows how many event invitations are waiting. Any click closes it, including one on a button. */
@Component({
  selector: 'sl-pending-invitations-dialog',
  imports: [LayerTitleDirective, SlBtnComponent],
  template: `
    <sl-btn class="close" variant="icon-secondary" icon="close" (pressed)="modal.close()">
      {{ messages.CLOSE }}
    </sl-btn>
    <img src="/assets/event/event-invited.svg" alt="" width="160" height="160" />
    <h1 slLayerTitle class="header-lg">
      {{ messages.YOU_HAVE(count) }} <br />{{ messages.INVITATIONS(count) }}
    </h1>
    <sl-btn [canGrow]="false" (pressed)="openInvitations()">
      {{ messages.GO_TO_INVITATIONS }}
    </sl-btn>
  `,
  styles: `
    :host {
      position: fixed;
      inset: 0;
      display: grid;
      place-content: center;
      place-items: center;
      gap: 1.5rem;
      text-align: center;
    }
    .close {
      position: absolute;
      top: max(1rem, env(safe-area-inset-top));
      left: 1rem;
    }
  `,
  host: { '(click)': 'modal.close()' },
})
export class PendingInvitationsDialogComponent {
  private readonly router = inject(Router);
  protected readonly modal = inject(SlModal);
  /**
   * The injected data is not checked against this type, so its shape must match what the
   * invitation handler passes to openComponent().
   */
  protected readonly count = inject<{ invitationCount: number }>(DIALOG_DATA).invitationCount;
  protected readonly messages = NotificationMessages;

  constructor() {
    // The call starts the confetti at once and returns a clean-up function, which is registered to
    // run when the dialog is destroyed. Both steps sit in the constructor, where inject() is
    // allowed.
    inject(DestroyRef).onDestroy(startFallingConfetti());
  }

  protected openInvitations(): void {
    // The same click also reaches the host's listener, so close() can be called twice and has to
    // tolerate that. The navigation below isn't awaited and doesn't depend on the dialog, which
    // may already be closing.
    this.modal.close();
    void this.router.navigateByUrl('/events/schedule/INVITED');
  }
}
