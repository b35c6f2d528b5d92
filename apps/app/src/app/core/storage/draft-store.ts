import { DOCUMENT, DestroyRef, Service, inject, signal, untracked } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { fromEvent, merge } from 'rxjs';
import { isDeepEqual } from '#domain/equal/is-deep-equal.ts';
import { SystemAlertSnackBarService } from '#ui/alert/system-alert-snack-bar-service.ts';
import { CoreMessages } from '../core-messages.ts';
import { UserStorage } from './user-storage.ts';

const WRITE_DELAY = 1000;

/**
 * Keeps what the signed-in person has typed but not yet sent, by key. Every reader sees a change at
 * once, while writes to the device are bundled. Other tabs show what was stored. Forms use it through
 * `injectDraft`.
 */
@Service()
export class DraftStore {
  private readonly destroyRef = inject(DestroyRef);
  private readonly snackBar = inject(SystemAlertSnackBarService);
  private readonly storage = inject(UserStorage);
  /** Null marks a key that was read and has no draft. */
  private readonly drafts = signal<ReadonlyMap<string, unknown>>(new Map());
  private readonly pendingWrites = new Map<string, ReturnType<typeof setTimeout>>();
  private readonly userChanges = signal(0);
  private hasWarned = false;
  /** Carries the key of each draft that was stored or cleared. */
  private readonly otherTabs = new BroadcastChannel('drafts');
  /** The keys under which each tab keeps its own value. */
  private readonly detached = new Set<string>();
  /** The keys that could not be read. Where the browser forbids storage, these are all. */
  private readonly unread = new Set<string>();

  constructor() {
    this.destroyRef.onDestroy(() => this.otherTabs.close());
    fromEvent<MessageEvent<string>>(this.otherTabs, 'message')
      .pipe(takeUntilDestroyed())
      .subscribe(({ data: key }) => void this.follow(key));
    merge(
      // A browser with much to do may end the page before its "pagehide" has been handled.
      fromEvent(window, 'beforeunload'),
      fromEvent(window, 'pagehide'),
      // Phones often end a hidden page without a "pagehide".
      fromEvent(inject(DOCUMENT), 'visibilitychange'),
    )
      .pipe(takeUntilDestroyed())
      .subscribe(() => this.flushAll());
    this.storage.userChanging.pipe(takeUntilDestroyed()).subscribe(({ keepsData }) => {
      if (keepsData) this.flushAll();
      for (const key of this.pendingWrites.keys()) this.cancelWrite(key);
      this.userChanges.update(count => count + 1);
      this.drafts.set(new Map());
    });
  }

  /** The draft in memory, as a signal: null if there is none, undefined until it has been read. */
  peek(key: string): unknown {
    return this.drafts().get(key);
  }

  /** Resolves to null if there is no draft. */
  async read(key: string): Promise<unknown> {
    if (this.peek(key) === undefined) {
      const userChanges = this.userChanges();
      const stored = await this.storage.readItem(key);
      if (stored === undefined) this.unread.add(key);
      const isCurrent = userChanges === this.userChanges() && this.peek(key) === undefined;
      if (isCurrent) this.remember(key, stored ?? null);
    }
    return this.peek(key) ?? null;
  }

  /** Other tabs no longer change what this one has read under the key. */
  detach(key: string): void {
    this.detached.add(key);
  }

  /**
   * Moves a draft to another key, as `change` returns it. A draft that already has that key stays.
   */
  async move(key: string, change: (draft: unknown) => readonly [key: string, draft: unknown]) {
    const draft = await this.read(key);
    if (draft === null) return;
    const [newKey, changed] = change(draft);
    if ((await this.read(newKey)) !== null) return;
    this.write(newKey, changed, 0);
    await this.clear(key);
  }

  /** Stores the draft `delay` milliseconds after the last change; 0 stores it at once. */
  write(key: string, draft: unknown, delay = WRITE_DELAY): void {
    this.cancelWrite(key);
    this.remember(key, draft);
    if (delay)
      this.pendingWrites.set(
        key,
        setTimeout(() => void this.flush(key), delay),
      );
    else void this.store(key, draft);
  }

  /** Stores a pending change now. */
  async flush(key: string): Promise<void> {
    if (this.cancelWrite(key)) await this.store(key, untracked(this.drafts).get(key));
  }

  async clear(key: string): Promise<void> {
    this.cancelWrite(key);
    this.remember(key, null);
    await this.storage.removeItem(key);
    this.notifyTabs(key);
  }

  /**
   * Reads what another tab has stored, unless this one has a change of its own to store. Resolves to
   * false if the device can't be read any more. The draft stays as it is then.
   */
  async follow(key: string): Promise<boolean> {
    const before = this.peek(key);
    // A change that is stored while this reads would be replaced by the value before it.
    if (before === undefined || this.detached.has(key) || this.pendingWrites.has(key)) return true;
    const stored = await this.storage.readItem(key);
    if (stored === undefined) return this.unread.has(key);
    if (this.peek(key) === before && !isDeepEqual(stored, before)) this.remember(key, stored);
    return true;
  }

  private notifyTabs(key: string): void {
    if (!this.destroyRef.destroyed) this.otherTabs.postMessage(key);
  }

  private async store(key: string, draft: unknown): Promise<void> {
    if (await this.storage.setItem(key, draft)) this.notifyTabs(key);
    else if (!this.hasWarned) {
      this.hasWarned = true;
      this.snackBar.warning(CoreMessages.NO_ROOM_FOR_DRAFTS);
    }
  }

  private flushAll(): void {
    for (const key of this.pendingWrites.keys()) void this.flush(key);
  }

  private cancelWrite(key: string): boolean {
    clearTimeout(this.pendingWrites.get(key));
    return this.pendingWrites.delete(key);
  }

  private remember(key: string, draft: unknown): void {
    this.drafts.update(drafts => new Map(drafts).set(key, draft));
  }
}
