/**
 * Creates a canvas over the whole screen, above every dialog, and a function that throws confetti
 * on it.
 */
export async function createConfettiCanvas() {
  const { default: confetti } = await import('canvas-confetti');
  const canvas = document.createElement('canvas');
  canvas.popover = 'manual';
  canvas.ariaHidden = 'true';
  Object.assign(canvas.style, {
    // For browsers without popovers.
    position: 'fixed',
    inset: '0',
    zIndex: 'var(--sl-z-confetti)',
    width: '100vw',
    height: '100vh',
    padding: '0',
    border: '0',
    background: 'none',
    pointerEvents: 'none',
  });
  document.body.append(canvas);
  try {
    if ('showPopover' in canvas) canvas.showPopover();
    // `useWorker` is off, because the content security policy doesn't allow scripts from a blob.
    return { canvas, fire: confetti.create(canvas, { resize: true }) };
  } catch (error) {
    canvas.remove();
    throw error;
  }
}
