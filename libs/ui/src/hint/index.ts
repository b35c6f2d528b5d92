export { showHints } from './show-hints.ts';
