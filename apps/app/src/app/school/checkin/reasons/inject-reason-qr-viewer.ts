import { inject } from '@angular/core';
import { QrCodeService } from '#app/shared/qr-code/qr-code-service.ts';
import {
  ImageViewerComponent,
  type ImageViewerData,
} from '#app/shared/qr-code/components/image-viewer-component.ts';
import type { CheckinReason } from '#generated/checkin';
import { ModalOverlayService } from '#ui/overlay/modal-overlay-service.ts';

/** Returns a function that shows a reason's QR code for printing. */
export function injectReasonQrViewer() {
  const overlays = inject(ModalOverlayService);
  const qrCodes = inject(QrCodeService);
  return async ({ id, name }: CheckinReason): Promise<void> => {
    const imageUrl = await qrCodes.createCheckinReasonQrCode(id);
    const data: ImageViewerData = { imageUrl, caption: name };
    overlays.open(ImageViewerComponent, { data });
  };
}
