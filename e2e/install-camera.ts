import type { Page } from '@playwright/test';
import { encode } from 'uqr';

/** Shows QR codes to the page's camera, one after the other. Call it before the page loads. */
export async function installCamera(page: Page): Promise<(text: string) => Promise<void>> {
  await page.addInitScript(() => {
    const canvas = document.createElement('canvas');
    canvas.width = canvas.height = 400;
    const draw = () => {
      const pen = canvas.getContext('2d')!;
      pen.fillStyle = 'white';
      pen.fillRect(0, 0, 400, 400);
      pen.fillStyle = 'black';
      const code = (globalThis as { shownCode?: boolean[][] }).shownCode ?? [];
      const size = 400 / (code.length || 1);
      code.forEach((row, y) =>
        row.forEach((isDark, x) => isDark && pen.fillRect(x * size, y * size, size + 1, size + 1)),
      );
    };
    navigator.mediaDevices.getUserMedia = () => {
      draw();
      // The canvas produces a video frame only when it is drawn.
      setInterval(draw, 100);
      return Promise.resolve(canvas.captureStream());
    };
  });
  return async text => {
    const { data } = encode(text, { border: 4 });
    await page.evaluate(code => Object.assign(globalThis, { shownCode: code }), data);
  };
}
