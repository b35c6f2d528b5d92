import type { Options } from 'canvas-confetti';
import { createConfettiCanvas } from './create-confetti-canvas.ts';

const CELEBRATION: Options = {
  particleCount: 500,
  origin: { x: 0.5, y: -0.5 },
  angle: 270,
  spread: 180,
  colors: ['#78EFD9', '#2C8DC3', '#E67AA0'],
  disableForReducedMotion: true,
};

/**
 * Throws confetti once, over the whole screen and above every dialog. It is decoration, so a
 * failure is only logged.
 */
export async function fireConfetti(options?: Options): Promise<void> {
  try {
    const { canvas, fire } = await createConfettiCanvas();
    try {
      await fire({ ...CELEBRATION, ...options });
    } finally {
      canvas.remove();
    }
  } catch (error) {
    console.warn('[fireConfetti]', error);
  }
}
