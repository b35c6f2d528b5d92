export { StreamManager } from './stream-manager.ts';
