import { Service } from '@angular/core';
import { del, get, keys, set } from 'idb-keyval';

/** Keeps values of any kind on this device. Every operation may fail, as where the browser forbids it. */
@Service({ factory: () => new BrowserStore() })
export abstract class KeyValueStore {
  abstract get(key: string): Promise<unknown>;
  abstract set(key: string, value: unknown): Promise<void>;
  abstract delete(key: string): Promise<void>;
  abstract keys(): Promise<readonly unknown[]>;
}

/** `async` also turns what fails at once, as without a database, into a rejection. */
class BrowserStore extends KeyValueStore {
  override async get(key: string): Promise<unknown> {
    return get(key);
  }
  override async set(key: string, value: unknown): Promise<void> {
    return set(key, value);
  }
  override async delete(key: string): Promise<void> {
    return del(key);
  }
  override async keys(): Promise<readonly unknown[]> {
    return keys();
  }
}
