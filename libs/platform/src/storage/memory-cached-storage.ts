/*
 * Answers reads from memory while an entry's timer runs, and from the store after that. Writes and
 * removals change the memory first and then wait for the store.
 */
import type { KeyValueStore } from './key-value-store.ts';

/**
 * A part of the device's store, with the latest values also in memory. `timeout` is in
 * milliseconds.
 */
export class MemoryCachedStorage<T> {
  private readonly store: KeyValueStore;
  private readonly name: string;
  private readonly timeout: number;
  private readonly memory = new Map<string, { value: T; timer: ReturnType<typeof setTimeout> }>();

  constructor(store: KeyValueStore, name: string, timeout: number) {
    this.store = store;
    this.name = name;
    this.timeout = timeout;
  }

  async getItem(key: string): Promise<T | undefined> {
    const known = this.memory.get(key);
    if (known) return known.value;
    const value = (await this.store.get(this.fullKey(key))) as T | undefined;
    // Nothing is remembered for a missing value, so the next read asks the store again.
    if (!value) return undefined;
    this.remember(key, value);
    return value;
  }

  async setItem(key: string, value: T): Promise<void> {
    this.remember(key, value);
    await this.store.set(this.fullKey(key), value);
  }

  async removeItem(key: string): Promise<void> {
    this.forget(key);
    await this.store.delete(this.fullKey(key));
  }

  private remember(key: string, value: T): void {
    // The old timer has to go first, or it would delete the new value early. With a timeout of
    // 1000, a value set at 0 and again at 900 stays until 1900.
    this.forget(key);
    this.memory.set(key, { value, timer: setTimeout(() => this.forget(key), this.timeout) });
  }

  private forget(key: string): void {
    clearTimeout(this.memory.get(key)?.timer);
    this.memory.delete(key);
  }

  private fullKey(key: string): string {
    return `${this.name}:${key}`;
  }
}
