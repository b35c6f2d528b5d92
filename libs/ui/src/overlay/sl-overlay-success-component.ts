/*
 * Shows the data given by the opener and closes itself after a while, unless told to stay. Its own
 * `close` reports in `shouldPerformAction` whether the opener should go on with the next step.
 */
import { Component, inject } from '@angular/core';
import { fireConfetti } from '../confetti/fire-confetti.ts';
import { SlGenericButtonComponent } from '../generic-button/sl-generic-button-component.ts';
import { SlIconComponent } from '../icon/sl-icon-component.ts';
import { LayerTitleDirective } from '../layer/layer-title-directive.ts';
import { MODAL_OVERLAY_DATA, ModalOverlayActionType } from './modal-overlay-config.ts';
import { ModalOverlayRef } from './modal-overlay-ref.ts';

export interface OverlaySuccessData {
  readonly iconName?: string;
  readonly imagePath?: string;
  readonly iconColor?: string;
  readonly hideIconBackdrop?: boolean;
  readonly message?: string;
  readonly body?: string;
  /** The label of an optional button. */
  readonly buttonText?: string;
  readonly buttonColor?: string;
  /**
   * Milliseconds until it closes by itself, 3000 if missing. Ignored with `noAutoClose`.
   */
  readonly hangTime?: number;
  readonly noAutoClose?: boolean;
  readonly showConfetti?: boolean;
}

/** Celebrates a success and can offer a next step. Open it with `ModalOverlayService`. */
@Component({
  selector: 'sl-overlay-success',
  imports: [LayerTitleDirective, SlGenericButtonComponent, SlIconComponent],
  templateUrl: './sl-overlay-success-component.html',
  styleUrl: './sl-overlay-success-component.css',
})
export class SlOverlaySuccessComponent {
  private readonly overlay =
    inject<ModalOverlayRef<{ shouldPerformAction: boolean }>>(ModalOverlayRef);
  /**
   * The opener must pass an object, if only an empty one, since the constructor destructures it.
   */
  protected readonly data = inject<OverlaySuccessData>(MODAL_OVERLAY_DATA);

  constructor() {
    const { hangTime = 3000, noAutoClose, showConfetti } = this.data;
    // Running out of time counts as declining the next step.
    if (!noAutoClose) setTimeout(() => this.close(false), hangTime);
    if (showConfetti) void fireConfetti();
  }

  protected close(shouldPerformAction: boolean): void {
    // `CLOSE` doesn't count as saving, so the handle closes at once, without a
    // `beforeCloseSuccess` message.
    this.overlay.close(ModalOverlayActionType.CLOSE, { shouldPerformAction });
  }
}
