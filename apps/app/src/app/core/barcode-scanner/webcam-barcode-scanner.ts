import { Injector, Service, inject } from '@angular/core';
import { lastValueFrom } from 'rxjs';
import { ModalOverlayActionType } from '#ui/overlay/modal-overlay-config.ts';
import { ModalOverlayService } from '#ui/overlay/modal-overlay-service.ts';
import type { BarcodeReader, BarcodeScanResult, BarcodeScanner } from './barcode-scanner.ts';
import type { WebcamModalData } from './webcam-modal-component.ts';

/** Scans with the computer's camera, in an overlay that closes with its page. */
@Service()
export class WebcamBarcodeScanner implements BarcodeScanner {
  private readonly injector = inject(Injector);

  async scan(
    readers: readonly BarcodeReader[] = ['barcode'],
    title?: string,
  ): Promise<BarcodeScanResult> {
    const { WebcamModalComponent } = await import('./webcam-modal-component.ts');
    const data: WebcamModalData = { readers, title };
    const overlay = this.injector
      .get(ModalOverlayService)
      .open<{ readonly value: string }>(WebcamModalComponent, { data });
    const result = await lastValueFrom(overlay.afterClosed, { defaultValue: undefined });
    return {
      cancelled: result?.type === ModalOverlayActionType.CLOSE,
      text: result?.data?.value ?? '',
    };
  }

  isAvailable(): boolean {
    return true;
  }
}
