export { toDeltas } from './to-deltas.ts';
export { toListDelta } from './to-list-delta.ts';
export { toTypedDeltas } from './to-typed-deltas.ts';
