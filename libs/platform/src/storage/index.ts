export { DeviceSetting } from './device-setting.ts';
export { KeyValueStore } from './key-value-store.ts';
export { MemoryCachedStorage } from './memory-cached-storage.ts';
