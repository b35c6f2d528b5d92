import { Component, inject } from '@angular/core';
import { reasonColor } from '#app/school/checkin/reason-color.ts';
import type { CheckinReason } from '#generated/checkin';
import { SlBtnComponent } from '#ui/button/sl-btn-component.ts';
import { SlIconComponent } from '#ui/icon/sl-icon-component.ts';
import { MODAL_OVERLAY_DATA, ModalOverlayActionType } from '#ui/overlay/modal-overlay-config.ts';
import { ModalOverlayRef } from '#ui/overlay/modal-overlay-ref.ts';
import { SlOverlayPrimaryComponent } from '#ui/overlay/sl-overlay-primary-component.ts';
import { SelfCheckinModalMessages as Messages } from './self-checkin-messages.ts';

export interface StCheckinData {
  readonly reason: CheckinReason;
  readonly isCheckingOut: boolean;
}

/** Asks students to confirm that they want to check in or out with the code that they scanned. */
@Component({
  selector: 'sl-st-checkin',
  imports: [SlBtnComponent, SlIconComponent, SlOverlayPrimaryComponent],
  template: `
    <sl-overlay-primary size="card" [overlayTitle]="messages.MODAL_TITLE[direction]">
      <div class="body">
        <sl-icon [iconName]="reason.icon" [iconColor]="color" />
        <b>{{ reason.name }}</b>
        <p>{{ messages.DESCRIPTION[direction] }}</p>
      </div>
      <ng-template #overlayFooter>
        <sl-btn variant="text" (pressed)="cancel()">{{ messages.BUTTON_LABEL_CANCEL }}</sl-btn>
        <sl-btn (pressed)="submit()">{{ messages.BUTTON_LABEL_CONFIRM }}</sl-btn>
      </ng-template>
    </sl-overlay-primary>
  `,
  styles: `
    sl-overlay-primary {
      --card-height: fit-content;
      --card-title-size: 1.25rem;
    }
    .body {
      --sl-icon-size: 60px;
      display: grid;
      justify-items: center;
      gap: 1rem;
      padding: 1rem 0 2rem;
      text-align: center;
    }
    b {
      font: var(--sl-type-header-lg);
      overflow-wrap: anywhere;
    }
    p {
      margin: 0;
      font: var(--sl-type-body-md);
    }
  `,
})
export class StCheckinModalComponent {
  private readonly data = inject(MODAL_OVERLAY_DATA) as StCheckinData;
  private readonly overlay = inject<ModalOverlayRef<{ reasonId: number }>>(ModalOverlayRef);

  protected readonly messages = Messages;
  protected readonly reason = this.data.reason;
  protected readonly direction = this.data.isCheckingOut ? 'out' : 'in';
  protected readonly color = reasonColor(this.reason);

  protected cancel(): void {
    this.overlay.close(ModalOverlayActionType.CLOSE);
  }

  protected submit(): void {
    this.overlay.close(ModalOverlayActionType.SUBMIT, { reasonId: this.reason.id });
  }
}
