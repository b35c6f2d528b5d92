import type { Options } from 'canvas-confetti';

const CELEBRATION: Options = {
  particleCount: 500,
  origin: { x: 0.5, y: -0.5 },
  angle: 270,
  spread: 180,
  colors: ['#78EFD9', '#2C8DC3', '#E67AA0'],
  disableForReducedMotion: true,
};

/** One burst that falls over the whole screen, above every dialog. Decoration: it may fail unseen. */
export async function fireConfetti(options?: Options): Promise<void> {
  const canvas = document.createElement('canvas');
  canvas.popover = 'manual';
  canvas.ariaHidden = 'true';
  Object.assign(canvas.style, {
    width: '100vw',
    height: '100vh',
    padding: '0',
    border: '0',
    background: 'none',
    pointerEvents: 'none',
  });
  try {
    const { default: confetti } = await import('canvas-confetti');
    document.body.append(canvas);
    canvas.showPopover();
    // Without `useWorker`: the content security policy allows no script from a blob.
    await confetti.create(canvas, { resize: true })({ ...CELEBRATION, ...options });
  } catch (error) {
    console.warn('[fireConfetti]', error);
  } finally {
    canvas.remove();
  }
}
