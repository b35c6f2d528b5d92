export { matchesName } from './matches-name.ts';
