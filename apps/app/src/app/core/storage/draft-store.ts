import { DOCUMENT, Service, inject, signal, untracked } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { fromEvent, merge } from 'rxjs';
import { SystemAlertSnackBarService } from '#ui/alert/system-alert-snack-bar-service.ts';
import { CoreMessages } from '../core-messages.ts';
import { UserStorage } from './user-storage.ts';

const WRITE_DELAY = 1000;

/**
 * Keeps what the signed-in person has typed but not yet sent, by key. Every reader sees a change at
 * once, while writes to the device are bundled. Forms use it through `injectDraft`.
 */
@Service()
export class DraftStore {
  private readonly snackBar = inject(SystemAlertSnackBarService);
  private readonly storage = inject(UserStorage);
  /** Null marks a key that was read and has no draft. */
  private readonly drafts = signal<ReadonlyMap<string, unknown>>(new Map());
  private readonly pendingWrites = new Map<string, ReturnType<typeof setTimeout>>();
  private readonly userChanges = signal(0);
  private hasWarned = false;

  constructor() {
    // Phones often end a hidden page without a "pagehide".
    merge(fromEvent(window, 'pagehide'), fromEvent(inject(DOCUMENT), 'visibilitychange'))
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
      const stored = await this.storage.getItem(key);
      const isCurrent = userChanges === this.userChanges() && this.peek(key) === undefined;
      if (isCurrent) this.remember(key, stored);
    }
    return this.peek(key) ?? null;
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
  }

  private async store(key: string, draft: unknown): Promise<void> {
    const isStored = await this.storage.setItem(key, draft);
    if (isStored || this.hasWarned) return;
    this.hasWarned = true;
    this.snackBar.warning(CoreMessages.NO_ROOM_FOR_DRAFTS);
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
