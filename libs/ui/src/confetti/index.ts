export { fireConfetti } from './fire-confetti.ts';
export { startFallingConfetti } from './start-falling-confetti.ts';
