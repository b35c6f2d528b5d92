export { FtueKey } from './ftue-key.ts';
