import { Service } from '@angular/core';
import { phoneShell } from '#platform/device/phone-shell.ts';
import type { BarcodeReader, BarcodeScanResult, BarcodeScanner } from './barcode-scanner.ts';

const FORMATS: Readonly<Record<BarcodeReader, string>> = {
  barcode: 'CODE_128,CODE_39,CODE_93,CODABAR,ITF,EAN_13,EAN_8,UPC_A,UPC_E',
  qrcode: 'QR_CODE',
};

/** Scans with the plugin of the phone shell. */
@Service()
export class NativeBarcodeScanner implements BarcodeScanner {
  scan(
    readers: readonly BarcodeReader[] = ['barcode'],
    title?: string,
  ): Promise<BarcodeScanResult> {
    const formats = readers.map(reader => FORMATS[reader]).join();
    return new Promise((resolve, reject) => {
      if (!this.scanner) throw new Error('This device has no scanner');
      this.scanner.scan(
        ({ cancelled, text }) => resolve({ cancelled: !!cancelled, text }),
        reason => reject(new Error(reason)),
        title ? { formats, prompt: title } : { formats },
      );
    });
  }

  isAvailable(): boolean {
    return !!this.scanner;
  }

  private get scanner() {
    return phoneShell.cordova?.plugins?.barcodeScanner;
  }
}
