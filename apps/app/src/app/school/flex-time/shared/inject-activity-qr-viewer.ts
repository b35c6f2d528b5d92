import { inject } from '@angular/core';
import { QrCodeService } from '#app/shared/qr-code/qr-code-service.ts';
import {
  ImageViewerComponent,
  type ImageViewerData,
} from '#app/shared/qr-code/components/image-viewer-component.ts';
import type { FlexTimeActivity } from '#generated/flex_time';
import { ModalOverlayService } from '#ui/overlay/modal-overlay-service.ts';

/** Returns a function that shows an activity's QR code for printing. Students check in with it. */
export function injectActivityQrViewer() {
  const overlays = inject(ModalOverlayService);
  const qrCodes = inject(QrCodeService);
  return async ({ id, name }: FlexTimeActivity): Promise<void> => {
    const imageUrl = await qrCodes.createFlexTimeActivityQrCode(String(id));
    const data: ImageViewerData = { imageUrl, caption: name };
    overlays.open(ImageViewerComponent, { data });
  };
}
