import type { DialogRef } from '@angular/cdk/dialog';
import { signal } from '@angular/core';
import { Subject, filter, map } from 'rxjs';
import { fireConfetti } from '../confetti/fire-confetti.ts';
import {
  MODAL_OVERLAY_BEFORE_CLOSE_SUCCESS,
  ModalOverlayActionType,
  type ModalOverlayConfig,
  type ModalOverlaySuccess,
} from './modal-overlay-config.ts';

export interface ModalOverlayResult<T = unknown> {
  readonly type: ModalOverlayActionType;
  readonly data?: T | undefined;
}

/** Protects the changes in an overlay's forms. */
interface ChangeGuard {
  /** In some forms, Escape and the close button don't ask, but Back always does. */
  mayClose(isBack?: boolean): true | Promise<boolean>;
  release(): void;
}

/** The handle of an overlay, for its content and for the code that opened it. */
export class ModalOverlayRef<T = unknown, A = unknown> {
  private readonly layer: DialogRef<ModalOverlayResult<T>>;
  private readonly success: ModalOverlaySuccess | undefined;
  private readonly guard: ChangeGuard | undefined;
  private isEscapeDisabled = false;
  private onBack = (): void =>
    this.finishIf(this.guard?.mayClose(true), () => this.finish(ModalOverlayActionType.ESCAPE));
  /** Set after the record was saved. However the overlay closes, this is its result. */
  private saved: ModalOverlayResult<T> | undefined;

  /** Completes without a value if the overlay was closed together with its page. */
  readonly afterClosed;
  /** Replaces the content until the overlay closes. */
  readonly beforeCloseSuccess = signal<ModalOverlaySuccess | undefined>(undefined);
  /** Events that the overlay reports to its opener while it is open. */
  readonly emitAction = new Subject<A>();

  constructor(
    layer: DialogRef<ModalOverlayResult<T>>,
    config: ModalOverlayConfig,
    guard?: ChangeGuard,
  ) {
    this.layer = layer;
    this.guard = guard;
    const { beforeCloseSuccess: key } = config;
    this.success = key && MODAL_OVERLAY_BEFORE_CLOSE_SUCCESS[key];
    this.afterClosed = layer.closed.pipe(
      map(result => result ?? this.saved),
      filter(result => result !== undefined),
    );
    layer.keydownEvents.subscribe(({ key }) => {
      if (key === 'Escape' && !this.isEscapeDisabled) this.dismiss(ModalOverlayActionType.ESCAPE);
    });
  }

  /** Closes without a question. A Cancel button calls `dismiss` instead. */
  close(type: ModalOverlayActionType, data?: T): void {
    this.guard?.release();
    const isSaved =
      type === ModalOverlayActionType.SUBMIT || type === ModalOverlayActionType.CREATE;
    if (!this.success || !isSaved) {
      this.finish(type, data);
    } else if (!this.saved) {
      this.saved = { type, data };
      this.beforeCloseSuccess.set(this.success);
      if (this.success.showConfetti) {
        void fireConfetti({ colors: ['#003366', '#9933ff', '#ffcc00', '#33ccff'] });
      }
      setTimeout(() => this.finish(type, data), this.success.hangTime ?? 3000);
    }
  }

  /** Closes without a result. Asks first if changes would be lost. */
  dismiss(
    type: ModalOverlayActionType = ModalOverlayActionType.CLOSE,
    beforeClose?: () => void,
  ): void {
    this.finishIf(this.guard?.mayClose(), () => {
      beforeClose?.();
      this.finish(type);
    });
  }

  /** Handles the browser's Back button. */
  back(): void {
    this.onBack();
  }

  /** Disables Escape, and makes Back call `onBack`. */
  disableEscape(onBack: () => void = () => undefined): void {
    this.isEscapeDisabled = true;
    this.onBack = onBack;
  }

  private finishIf(answer: true | Promise<boolean> = true, finish: () => void): void {
    if (answer === true) finish();
    else void answer.then(mayClose => mayClose && finish());
  }

  private finish(type: ModalOverlayActionType, data?: T): void {
    this.layer.close(this.saved ?? { type, data });
  }
}
