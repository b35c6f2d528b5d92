export { refreshOn } from './refresh-on.ts';
export { StreamManager } from './stream-manager.ts';
