import { Service } from '@angular/core';

const MINUTE = 60_000;

interface Entry {
  value?: unknown;
  storedAt?: number;
  /** The fetch on its way, which all readers share. */
  pending?: Promise<unknown> | undefined;
}

/** A list that is kept. With arguments, as the hash of a person, there is one for each. */
export interface CacheHandle<A extends readonly (string | number)[], T> {
  /** The value that is kept, or a new one when that is too old. */
  readonly get: (...args: A) => Promise<T>;
  /** A new value in any case. */
  readonly revalidate: (...args: A) => Promise<T>;
  readonly set: (value: T, ...args: A) => void;
  readonly clear: (...args: A) => void;
}

/** Keeps what was fetched for some minutes, for the Sorla and the person who are here now. */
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
        const isValid = Date.now() - (entry.storedAt ?? -Infinity) <= ttl * MINUTE;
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

  /** For another Sorla or person. What is being fetched still reaches its readers, and is not kept. */
  clearAll(): void {
    this.entries = new Map();
  }

  /** Drops all that begins with one of these names. */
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
