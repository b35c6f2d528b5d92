export {
  readCheckinReasonQrCode,
  readFlexTimeActivityQrCode,
  readIdQrCode,
  readScannedId,
} from './qr-code-payload.ts';
export { QrCodeService } from './qr-code-service.ts';
