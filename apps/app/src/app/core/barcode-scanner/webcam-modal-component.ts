import { Component, DestroyRef, type ElementRef, inject, signal, viewChild } from '@angular/core';
import { SlBtnComponent } from '#ui/button/sl-btn-component.ts';
import { SlFailureComponent } from '#ui/load-status/sl-failure-component.ts';
import { MODAL_OVERLAY_DATA, ModalOverlayActionType } from '#ui/overlay/modal-overlay-config.ts';
import { ModalOverlayRef } from '#ui/overlay/modal-overlay-ref.ts';
import { SlOverlayPrimaryComponent } from '#ui/overlay/sl-overlay-primary-component.ts';
import { SlSpinnerComponent } from '#ui/spinner/sl-spinner-component.ts';
import type { BarcodeReader } from './barcode-scanner.ts';
import { createCodeReader } from './create-code-reader.ts';
import { WebcamMessages } from './webcam-messages.ts';

export interface WebcamModalData {
  readonly readers: readonly BarcodeReader[];
  readonly title: string | undefined;
}

/**
 * The pause between two attempts to read the picture, in milliseconds. Old machines need it for
 * other work.
 */
const PAUSE = 150;
const REASONS: Readonly<Record<string, string>> = {
  NotAllowedError: WebcamMessages.NOT_ALLOWED,
  NotFoundError: WebcamMessages.NOT_FOUND,
};

/** Shows the camera's picture until it contains a code. */
@Component({
  selector: 'sl-webcam-modal',
  imports: [SlBtnComponent, SlFailureComponent, SlOverlayPrimaryComponent, SlSpinnerComponent],
  templateUrl: './webcam-modal-component.html',
  styleUrl: './webcam-modal-component.css',
})
export class WebcamModalComponent {
  private readonly overlay = inject<ModalOverlayRef<{ value: string }>>(ModalOverlayRef);
  private readonly video = viewChild.required<ElementRef<HTMLVideoElement>>('video');
  private camera: MediaStream | undefined;
  private isOpen = true;

  protected readonly data = inject<WebcamModalData>(MODAL_OVERLAY_DATA);
  protected readonly messages = WebcamMessages;
  protected readonly isStarting = signal(true);
  protected readonly failure = signal<{ error: unknown; text: string } | undefined>(undefined);

  constructor() {
    inject(DestroyRef).onDestroy(() => {
      this.isOpen = false;
      this.stopCamera();
    });
    void this.start();
  }

  protected async start(): Promise<void> {
    this.failure.set(undefined);
    this.isStarting.set(true);
    try {
      this.camera = await navigator.mediaDevices.getUserMedia({
        video: { facingMode: 'environment' },
      });
      if (!this.isOpen) {
        this.stopCamera();
        return;
      }
      await this.readCode();
    } catch (error) {
      if (!this.isOpen) return;
      this.stopCamera();
      this.failure.set({ error, text: REASONS[(error as Error).name] ?? WebcamMessages.FAILED });
    } finally {
      this.isStarting.set(false);
    }
  }

  protected cancel(): void {
    this.overlay.close(ModalOverlayActionType.CLOSE);
  }

  private async readCode(): Promise<void> {
    const video = this.video().nativeElement;
    video.srcObject = this.camera ?? null;
    await video.play();
    this.isStarting.set(false);
    const readCode = createCodeReader(this.data.readers);
    while (this.isOpen) {
      const value = await readCode(video);
      if (value) {
        this.overlay.close(ModalOverlayActionType.SUBMIT, { value });
        return;
      }
      await new Promise(resolve => setTimeout(resolve, PAUSE));
    }
  }

  private stopCamera(): void {
    for (const track of this.camera?.getTracks() ?? []) track.stop();
  }
}
