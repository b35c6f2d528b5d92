import { BarcodeDetector, type BarcodeFormat, prepareZXingModule } from 'barcode-detector/ponyfill';
import type { BarcodeReader } from './barcode-scanner.ts';

const FORMATS: Readonly<Record<BarcodeReader, readonly BarcodeFormat[]>> = {
  barcode: [
    'code_128',
    'code_39',
    'code_93',
    'codabar',
    'itf',
    'ean_13',
    'ean_8',
    'upc_a',
    'upc_e',
  ],
  qrcode: ['qr_code'],
};

// Loads the decoder from this application's host instead of a public one.
prepareZXingModule({ overrides: { locateFile: (path: string) => `/${path}` } });

/** Returns a function that resolves to the text of the first code in a picture, if there is one. */
export function createCodeReader(readers: readonly BarcodeReader[]) {
  const detector = new BarcodeDetector({ formats: readers.flatMap(reader => FORMATS[reader]) });
  return async (picture: HTMLVideoElement): Promise<string | undefined> =>
    (await detector.detect(picture))[0]?.rawValue;
}
