import type { DialogRef } from '@angular/cdk/dialog';
import { signal } from '@angular/core';
import { Subject, filter, map } from 'rxjs';
import { fireConfetti } from '../confetti/index.ts';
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

/** Shared by an overlay and who opened it. */
export class ModalOverlayRef<T = unknown, A = unknown> {
  private readonly layer: DialogRef<ModalOverlayResult<T>>;
  private readonly success: ModalOverlaySuccess | undefined;
  private isEscapeDisabled = false;
  /** The record is saved already: whatever closes the overlay from now on, this is the result. */
  private saved: ModalOverlayResult<T> | undefined;

  /** Ends without a result where the overlay went with its page. */
  readonly afterClosed;
  /** Shown in place of the content until the overlay closes. */
  readonly beforeCloseSuccess = signal<ModalOverlaySuccess | undefined>(undefined);
  /** What the overlay tells its opener while it stays open. */
  readonly emitAction = new Subject<A>();

  constructor(layer: DialogRef<ModalOverlayResult<T>>, config: ModalOverlayConfig) {
    this.layer = layer;
    const { beforeCloseSuccess: key } = config;
    this.success = key && MODAL_OVERLAY_BEFORE_CLOSE_SUCCESS[key];
    this.afterClosed = layer.closed.pipe(
      map(result => result ?? this.saved),
      filter(result => result !== undefined),
    );
    layer.keydownEvents.subscribe(({ key }) => {
      if (key === 'Escape' && !this.isEscapeDisabled) this.finish(ModalOverlayActionType.ESCAPE);
    });
  }

  close(type: ModalOverlayActionType, data?: T): void {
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

  disableEscape(): void {
    this.isEscapeDisabled = true;
  }

  private finish(type: ModalOverlayActionType, data?: T): void {
    this.layer.close(this.saved ?? { type, data });
  }
}
