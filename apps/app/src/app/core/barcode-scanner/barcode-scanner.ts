import { Service, inject } from '@angular/core';
import { AppRuntimeService } from '#platform/device/app-runtime-service.ts';
import { NativeBarcodeScanner } from './native-barcode-scanner.ts';
import { WebcamBarcodeScanner } from './webcam-barcode-scanner.ts';

/** "barcode" reads the lines of an ID card. */
export type BarcodeReader = 'barcode' | 'qrcode';

export interface BarcodeScanResult {
  /** True if the user stopped scanning. */
  readonly cancelled: boolean;
  /** Empty if nothing was read. */
  readonly text: string;
}

/** Reads codes with the camera of a phone or a computer. */
@Service({
  factory: (): BarcodeScanner =>
    inject(AppRuntimeService).isNativeApp()
      ? inject(NativeBarcodeScanner)
      : inject(WebcamBarcodeScanner),
})
export abstract class BarcodeScanner {
  abstract scan(readers?: readonly BarcodeReader[], title?: string): Promise<BarcodeScanResult>;
  abstract isAvailable(): boolean;
}
