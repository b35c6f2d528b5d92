/*
 * Draws a continuous fall of single round pieces by scheduling itself again on each animation
 * frame. The returned function only sets a flag, which the next frame reads before it clears the
 * animation and removes the canvas. If the flag is set before the canvas is ready, the first
 * `drop` cleans up at once.
 */
import { createConfettiCanvas } from './create-confetti-canvas.ts';

const CYCLE = 15_000;

const between = (min: number, max: number) => min + Math.random() * (max - min);

/** Lets confetti fall like snow, one piece per frame, until the returned function is called. */
export function startFallingConfetti(): () => void {
  let isStopped = false;
  const start = Date.now();
  createConfettiCanvas().then(
    ({ canvas, fire }) => {
      const drop = (skew: number) => {
        if (isStopped) {
          fire.reset();
          canvas.remove();
          return;
        }
        // Runs from 15,000 down to 1 and starts over. With 12,000 ms left, `ticks` is 400; below
        // 6,000 the floor of 200 applies.
        const timeLeft = CYCLE - ((Date.now() - start) % CYCLE);
        void fire({
          particleCount: 1,
          startVelocity: 0,
          shapes: ['circle'],
          colors: [Math.random() < 0.5 ? '#86BFAC' : '#EBD270'],
          origin: { x: Math.random(), y: Math.random() * skew - 0.2 },
          gravity: between(0.4, 0.9),
          scalar: between(0.4, 1.5),
          drift: between(-0.4, 0.4),
          ticks: Math.max(200, (timeLeft / CYCLE) * 500),
          disableForReducedMotion: true,
        });
        // `skew` shrinks from 1 to 0.8 in about 200 frames, which lowers the upper limit of
        // `origin.y` from 0.8 to 0.6.
        requestAnimationFrame(() => drop(Math.max(0.8, skew - 0.001)));
      };
      drop(1);
    },
    (error: unknown) => console.warn('[startFallingConfetti]', error),
  );
  return () => (isStopped = true);
}
