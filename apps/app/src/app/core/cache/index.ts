export { CacheKey } from './cache-key.ts';
export { type CacheHandle, CacheService } from './cache-service.ts';
export { type ListChange, updateListCache } from './update-list-cache.ts';
