import { Service, inject } from '@angular/core';
import { AppRuntimeService } from '#platform/device/app-runtime-service.ts';
import { NativeBarcodeScanner } from './native-barcode-scanner.ts';
import { WebcamBarcodeScanner } from './webcam-barcode-scanner.ts';

/** The lines of an ID card, or a square of dots. */
export type BarcodeReader = 'barcode' | 'qrcode';

export interface BarcodeScanResult {
  /** Somebody chose to stop. */
  readonly cancelled: boolean;
  /** Empty where nothing was read. */
  readonly text: string;
}

/** Reads codes with the camera, whatever the device is. */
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
