import { Service } from '@angular/core';
import { createStore, del, get, keys, promisifyRequest } from 'idb-keyval';

/**
 * Keeps values of any kind on this device. Every operation may fail, for example where the browser
 * forbids storage.
 */
@Service({ factory: () => new BrowserStore() })
export abstract class KeyValueStore {
  abstract get(key: string): Promise<unknown>;
  abstract set(key: string, value: unknown): Promise<void>;
  abstract delete(key: string): Promise<void>;
  abstract keys(): Promise<readonly unknown[]>;
}

const store = createStore('keyval-store', 'keyval');
/**
 * The methods are `async` so that an error thrown at once, as without a database, becomes a
 * rejection.
 */
class BrowserStore extends KeyValueStore {
  override async get(key: string): Promise<unknown> {
    return get(key, store);
  }
  override async set(key: string, value: unknown): Promise<void> {
    return store('readwrite', objects => {
      objects.put(value, key);
      // Without an explicit commit, the browser drops a write that starts while the page unloads.
      objects.transaction.commit();
      return promisifyRequest(objects.transaction);
    });
  }
  override async delete(key: string): Promise<void> {
    return del(key, store);
  }
  override async keys(): Promise<readonly unknown[]> {
    return keys(store);
  }
}

// Opening the database takes long on an old phone, so start before the first value is read.
new BrowserStore().keys().catch(() => undefined);
