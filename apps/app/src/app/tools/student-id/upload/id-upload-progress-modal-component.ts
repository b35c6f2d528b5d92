/*
 * Shows the progress of an upload that its opener runs, and turns the wish to cancel into a result
 * of the overlay. The opener passes the signals in as data, and this component only reads them.
 * Cancelling takes two steps: cancel opens a question, and a confirmed answer closes the overlay
 * with SUBMIT, on which the opener aborts the upload. canCancel can turn false at any time in
 * between, so it is checked before the question and again after the answer.
 */
import type { DialogRef } from '@angular/cdk/dialog';
import { Component, type Signal, effect, inject } from '@angular/core';
import {
  SystemAlertCloseEventType,
  type SystemAlertModalResult,
  SystemAlertModalType,
} from '#ui/alert-modal/system-alert-modal-data.ts';
import { SystemAlertModalService } from '#ui/alert-modal/system-alert-modal-service.ts';
import { SlBtnComponent } from '#ui/button/sl-btn-component.ts';
import { SlIconComponent } from '#ui/icon/sl-icon-component.ts';
import { MODAL_OVERLAY_DATA, ModalOverlayActionType } from '#ui/overlay/modal-overlay-config.ts';
import { ModalOverlayRef } from '#ui/overlay/modal-overlay-ref.ts';
import { SlOverlayPrimaryComponent } from '#ui/overlay/sl-overlay-primary-component.ts';
import { IdUploadProgressMessages as Messages } from './id-upload-messages.ts';

export interface IdUploadProgress {
  readonly currentUploadCount: Signal<number>;
  /**
   * A plain number, because the choice of files is fixed once the upload has started.
   */
  readonly totalUploadCount: number;
  /** False once the backend has been asked to match the photos. */
  readonly canCancel: Signal<boolean>;
}

/**
 * Shows how many files have been stored. It closes itself, with SUBMIT, only when the user cancels
 * the upload.
 */
@Component({
  selector: 'sl-id-upload-progress-modal',
  imports: [SlBtnComponent, SlIconComponent, SlOverlayPrimaryComponent],
  template: `
    @let text = messages.PROGRESS(data.currentUploadCount(), data.totalUploadCount);
    <sl-overlay-primary
      size="auto"
      disableClose
      disableEscape
      [overlayTitle]="messages.MODAL_TITLE"
      (closeModal)="cancel()"
    >
      <section>
        <h2 class="header-lg">{{ messages.UPLOAD_TITLE }}</h2>
        <div class="icons">
          @for (icon of icons; track icon) {
            <sl-icon [iconName]="icon" [style.animation-delay.ms]="$index * 150" />
          }
        </div>
        <p>{{ messages.UPLOAD_DESC }}</p>
        <progress
          [attr.aria-label]="text"
          [value]="data.currentUploadCount()"
          [max]="data.totalUploadCount"
        ></progress>
        <b>{{ text }}</b>
      </section>
      <ng-template #overlayFooter>
        <sl-btn variant="text" [disabled]="!data.canCancel()" (pressed)="cancel()">
          {{ messages.CANCEL_BUTTON }}
        </sl-btn>
      </ng-template>
    </sl-overlay-primary>
  `,
  styles: `
    section {
      display: grid;
      place-content: center;
      justify-items: center;
      gap: 1.25rem;
      min-height: 100%;
      text-align: center;
    }
    .icons {
      --sl-icon-size: 2rem;
      display: flex;
      gap: 1rem;
      color: var(--sl-primary);
    }
    progress {
      width: 100%;
      accent-color: var(--sl-primary);
    }
    @media (prefers-reduced-motion: no-preference) {
      sl-icon {
        animation: bounce 1.2s infinite;
      }
    }
    @keyframes bounce {
      20% {
        translate: 0 -0.5rem;
      }
      40% {
        translate: 0 0;
      }
    }
  `,
})
export class IdUploadProgressModalComponent {
  private readonly modals = inject(SystemAlertModalService);
  private readonly overlay = inject(ModalOverlayRef);
  /**
   * The latest question, kept so that the effect below can close it. Undefined until the user
   * first asks to cancel.
   */
  private question: DialogRef<SystemAlertModalResult> | undefined;

  protected readonly data = inject<IdUploadProgress>(MODAL_OVERLAY_DATA);
  protected readonly messages = Messages;
  /**
   * The template tracks these by name, so they have to differ. Their order sets the delay of the
   * animation: 0, 150, 300 and 450 ms.
   */
  protected readonly icons = ['sl-camera', 'sl-photo-gallery-o', 'upload-o', 'sl-id-menu-o'];

  constructor() {
    // Closes the question as soon as the upload can't be cancelled any more.
    effect(onCleanup => {
      // The cleanup runs when canCancel changes to false, and also when this component is
      // destroyed, so the question doesn't outlast the window. It reads the field only then, and
      // so finds a question that was opened after the effect ran.
      if (this.data.canCancel()) onCleanup(() => this.question?.close());
    });
  }

  protected async cancel(): Promise<void> {
    // The footer button is disabled by the same signal, but the closeModal event of the overlay
    // leads here too.
    if (!this.data.canCancel()) return;
    // Waits until the question is open, not until it is answered. The answer arrives through
    // closed.
    this.question = await this.modals.open({
      modalType: SystemAlertModalType.WARNING,
      heading: Messages.CANCEL_TITLE,
      message: Messages.CANCEL_DESC,
      closeBtn: Messages.CANCEL_CLOSE_BUTTON,
      confirmActionBtn: Messages.CANCEL_CONFIRM_BUTTON,
    });
    this.question.closed.subscribe(answer => {
      // The effect closes the question without a result, so answer can be undefined, which counts
      // as not confirmed.
      const isConfirmed = answer?.type === SystemAlertCloseEventType.CONFIRM;
      // The last file may have been stored while the question was open. A confirmation that comes
      // after the job was submitted is ignored.
      if (isConfirmed && this.data.canCancel()) this.overlay.close(ModalOverlayActionType.SUBMIT);
    });
  }
}
