import { DestroyRef, Service, inject } from '@angular/core';
import { Subject } from 'rxjs';
import { Identity } from '#platform/identity/identity.ts';
import { Monitoring } from '#platform/monitoring/monitoring.ts';
import { KeyValueStore } from '#platform/storage/key-value-store.ts';
import { OutgoingCalls } from '#app/core/tabs/outgoing-calls.ts';

/**
 * Stores drafts, switches and the like of the signed-in person on this device. It never fails: what
 * the device can't store stays in memory.
 */
@Service()
export class UserStorage {
  private readonly monitoring = inject(Monitoring);
  private readonly store = inject(KeyValueStore);
  private readonly calls = inject(OutgoingCalls);
  private readonly memory = new Map<string, unknown>();
  private prefix = '';
  /** Resolves when it is known who is signed in. */
  private readonly ready: Promise<void>;

  /** Emits just before the person changes. Writes still belong to the previous person then. */
  readonly userChanging = new Subject<{ keepsData: boolean }>();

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
    return (await this.readItem(key)) ?? null;
  }

  /** Resolves to null if there is no value, and to undefined if the device can't be read. */
  async readItem(key: string): Promise<unknown> {
    const fullKey = await this.fullKey(key);
    if (this.memory.has(fullKey)) return this.memory.get(fullKey);
    return this.attempt(this.store.get(fullKey).then(value => value ?? null));
  }

  /** Resolves to whether the device has stored the value. */
  async setItem(key: string, value: unknown): Promise<boolean> {
    const fullKey = await this.fullKey(key);
    this.memory.set(fullKey, value);
    try {
      await this.store.set(fullKey, value);
      if (this.memory.get(fullKey) === value) this.memory.delete(fullKey);
      return true;
    } catch (error) {
      this.monitoring.capture(error);
      return false;
    }
  }

  async removeItem(key: string): Promise<void> {
    const fullKey = await this.fullKey(key);
    this.memory.delete(fullKey);
    await this.attempt(this.store.delete(fullKey));
  }

  async clear(): Promise<void> {
    await this.clearPrefix(await this.fullKey(''));
  }

  /**
   * Adds the prefix before the operation starts, so that it belongs to the person who started it.
   */
  private async fullKey(key: string): Promise<string> {
    if (!this.prefix) await this.ready;
    return this.prefix + key;
  }

  private setUser(id: string): void {
    const [before, after] = [this.prefix, `slu~${id}:`];
    if (before === after) return;
    // People who sign out find their drafts again. When another person takes over the session, the
    // drafts are deleted.
    // A tab in the background may miss the sign-out in another tab.
    const isReplaced = !!id && before.length > 'slu~:'.length && !this.calls.areHeldBack();
    if (before) this.userChanging.next({ keepsData: !isReplaced });
    this.prefix = after;
    if (isReplaced) void this.clearPrefix(before);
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
