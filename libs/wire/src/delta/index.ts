export { toDeltas } from './to-deltas.ts';
