import { Service } from '@angular/core';
import { isFresh } from '#domain/date/is-fresh.ts';

const MINUTE = 60_000;

interface Entry {
  value?: unknown;
  storedAt?: number;
  /** The fetch that is under way, shared by all readers. */
  pending?: Promise<unknown> | undefined;
}

/** A cached value. With arguments, such as a person's hash, there is one value for each. */
export interface CacheHandle<A extends readonly (string | number)[], T> {
  /** Returns the cached value, or fetches it if it has expired. */
  readonly get: (...args: A) => Promise<T>;
  /** Always fetches. */
  readonly revalidate: (...args: A) => Promise<T>;
  readonly set: (value: T, ...args: A) => void;
  readonly clear: (...args: A) => void;
}

/** Caches fetched values for a few minutes, for the current person and Sorla. */
@Service()
export class CacheService {
  private entries = new Map<string, Entry>();

  create<T, A extends readonly (string | number)[] = []>(
    name: string,
    fetch: (...args: A) => Promise<T>,
    { ttl = 5 } = {},
  ): CacheHandle<A, T> {
    const keyOf = (args: A) => [name, ...args].join(':');

    const load = (entry: Entry, args: A) => {
      const store = async () => {
        try {
          entry.value = await fetch(...args);
          entry.storedAt = Date.now();
          return entry.value;
        } finally {
          entry.pending = undefined;
        }
      };
      return (entry.pending ??= store()) as Promise<T>;
    };

    return {
      get: async (...args) => {
        const entry = this.entryOf(keyOf(args));
        const isValid = isFresh(entry.storedAt ?? -Infinity, ttl * MINUTE);
        return isValid ? (entry.value as T) : load(entry, args);
      },
      revalidate: (...args) => load(this.entryOf(keyOf(args)), args),
      set: (value, ...args) => {
        this.entries.set(keyOf(args), { value, storedAt: Date.now() });
      },
      clear: (...args) => {
        this.entries.delete(keyOf(args));
      },
    };
  }

  /**
   * Clears the cache for a change of Sorla or person. A pending fetch still resolves, but its
   * result isn't cached.
   */
  clearAll(): void {
    this.entries = new Map();
  }

  /** Drops the entries whose keys start with one of these names. */
  clearCacheByNamespace(...names: readonly string[]): void {
    for (const key of this.entries.keys()) {
      if (names.some(name => key.startsWith(name))) this.entries.delete(key);
    }
  }

  private entryOf(key: string): Entry {
    let entry = this.entries.get(key);
    if (!entry) this.entries.set(key, (entry = {}));
    return entry;
  }
}
