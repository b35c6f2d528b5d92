import { readFileSync } from 'node:fs';
import type { Locator } from '@playwright/test';

/** Reads a code from the screen, with the decoder that the application's scanner uses. */
export async function readCode(code: Locator): Promise<string | undefined> {
  const picture = [...(await code.screenshot())];
  const decoder = readFileSync('node_modules/barcode-detector/dist/iife/ponyfill.js', 'utf8');
  return code.page().evaluate<string | undefined>(`${decoder};
    BarcodeDetectionAPI.prepareZXingModule({ overrides: { locateFile: path => '/' + path } });
    new BarcodeDetectionAPI.BarcodeDetector()
      .detect(new Blob([new Uint8Array(${JSON.stringify(picture)})], { type: 'image/png' }))
      .then(codes => codes[0]?.rawValue)`);
}
