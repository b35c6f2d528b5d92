export { fireConfetti } from './fire-confetti.ts';
