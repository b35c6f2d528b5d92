import { DestroyRef, Service, inject } from '@angular/core';
import { Identity } from '#platform/identity';
import { Monitoring } from '#platform/monitoring';
import { KeyValueStore } from '#platform/storage';

/**
 * Drafts, switches and the like of the signed-in person, kept on this device. It never fails: what the
 * device can't keep stays in memory.
 */
@Service()
export class UserStorage {
  private readonly monitoring = inject(Monitoring);
  private readonly store = inject(KeyValueStore);
  private readonly memory = new Map<string, unknown>();
  private prefix = '';
  /** Ends when it is known who is here. */
  private readonly ready: Promise<void>;

  constructor() {
    const { claims$ } = inject(Identity);
    const destroyRef = inject(DestroyRef);
    this.ready = new Promise(resolve => {
      const subscription = claims$.subscribe(claims => {
        this.setUser(claims?.person.personHash ?? '');
        resolve();
      });
      destroyRef.onDestroy(() => subscription.unsubscribe());
    });
  }

  async getItem(key: string): Promise<unknown> {
    await this.ready;
    const fullKey = this.prefix + key;
    if (this.memory.has(fullKey)) return this.memory.get(fullKey);
    return (await this.attempt(this.store.get(fullKey))) ?? null;
  }

  async setItem(key: string, value: unknown): Promise<void> {
    await this.ready;
    const fullKey = this.prefix + key;
    this.memory.set(fullKey, value);
    try {
      await this.store.set(fullKey, value);
      if (this.memory.get(fullKey) === value) this.memory.delete(fullKey);
    } catch (error) {
      this.monitoring.capture(error);
    }
  }

  async removeItem(key: string): Promise<void> {
    await this.ready;
    this.memory.delete(this.prefix + key);
    await this.attempt(this.store.delete(this.prefix + key));
  }

  async clear(): Promise<void> {
    await this.ready;
    await this.clearPrefix(this.prefix);
  }

  private setUser(id: string): void {
    const before = this.prefix;
    this.prefix = `slu~${id}:`;
    // Whoever signs out finds their drafts again; whoever is replaced leaves nothing behind.
    if (id && before.length > 'slu~:'.length && before !== this.prefix) {
      void this.clearPrefix(before);
    }
  }

  private async clearPrefix(prefix: string): Promise<void> {
    for (const key of this.memory.keys()) {
      if (key.startsWith(prefix)) this.memory.delete(key);
    }
    const keys = (await this.attempt(this.store.keys())) ?? [];
    const own = keys.filter(key => typeof key === 'string' && key.startsWith(prefix));
    await Promise.all(own.map(key => this.attempt(this.store.delete(key as string))));
  }

  private async attempt<T>(operation: Promise<T>): Promise<T | undefined> {
    try {
      return await operation;
    } catch (error) {
      this.monitoring.capture(error);
      return undefined;
    }
  }
}
