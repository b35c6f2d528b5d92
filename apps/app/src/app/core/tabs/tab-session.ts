import { DestroyRef, Injector, Service, inject } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { fromEvent, merge, of } from 'rxjs';
import { DeviceSetting } from '#platform/storage/device-setting.ts';

/** Stored instead of a Sorla while a tab is changing it and the backend may be in either one. */
const CHANGING = '?';
/**
 * A lock that this tab holds meanwhile. Calls that write share it, so the change waits for those of all
 * tabs. The browser releases it when the tab is closed.
 */
const CHANGE_LOCK = 'sorlaChange';
/** How long other tabs wait for it, in milliseconds. Phones may suspend a tab that holds it. */
const LONGEST_CHANGE = 60_000;
/** How long calls wait for the backend to say which Sorla is open, in milliseconds. */
const LONGEST_CHECK = 60_000;
/** How often a tab without a connection looks whether it can restart, in milliseconds. */
const CONNECTION_INTERVAL = 5000;
/** How long it waits for an answer each time, in milliseconds. */
const LONGEST_ATTEMPT = 15_000;
/** A released lock may reach other tabs before the announcement does. In milliseconds. */
const ANNOUNCEMENT_DELAY = 1000;

const SHARED = {
  person: new DeviceSetting('activePerson'),
  sorla: new DeviceSetting('activeSorla'),
};
type Aspect = keyof typeof SHARED;

const read = (aspect: Aspect) => SHARED[aspect].get() ?? '';

/**
 * Works without the lock if it isn't released in time. Browsers that forbid locks forbid storage too,
 * so their tabs know nothing of each other.
 */
async function whileLocked(work: () => Promise<void>, mode: LockMode = 'exclusive'): Promise<void> {
  try {
    const signal = AbortSignal.timeout(LONGEST_CHANGE);
    await navigator.locks.request(CHANGE_LOCK, { mode, signal }, work);
  } catch {
    await work();
  }
}

/** Resolves to a function that releases the lock. */
const takeLock = (mode?: LockMode) =>
  new Promise<() => void>(taken => {
    void whileLocked(() => new Promise(taken), mode);
  });

/** Whether the application could be loaded. Otherwise, a restart would leave an empty page. */
async function canRestart(): Promise<boolean> {
  if (!navigator.onLine) return false;
  const signal = AbortSignal.timeout(LONGEST_ATTEMPT);
  return fetch('/', { method: 'HEAD', cache: 'no-store', signal }).then(
    ({ ok }) => ok,
    () => false,
  );
}

/**
 * All tabs share one sign-in, and the backend keeps one open Sorla for each person. When another tab
 * changes either, this one makes no more calls and restarts. Only a form with unsaved changes keeps it
 * open in its Sorla, until `OpenSorlaService` has asked the user.
 */
@Service()
export class TabSession {
  private readonly destroyRef = inject(DestroyRef);
  private readonly injector = inject(Injector);
  private readonly shown = { person: read('person'), sorla: read('sorla') };
  /** True while the person works in another Sorla on another device. */
  private isHeld = false;
  /** Resolves when this tab has the lock for changing the Sorla. */
  private lock: Promise<void> | undefined;
  /** Releases the lock while this tab is changing the Sorla. */
  private endChange: (() => void) | undefined;
  private check: Promise<unknown> = Promise.resolve();

  /** A tab that starts while another one is changing the Sorla waits for the new one. */
  async startup(): Promise<void> {
    if (this.isChangingElsewhere()) {
      await this.waitForOtherTabs();
      this.shown.sorla = read('sorla');
    }
    // A page that returns from the back/forward cache has missed its storage events.
    merge(of('startup'), fromEvent(window, 'storage'), fromEvent(window, 'pageshow'))
      .pipe(takeUntilDestroyed(this.destroyRef))
      .subscribe(() => void this.follow());
  }

  /** Reads the storage itself, because a tab in the background may get its events late. */
  isOutdated(): boolean {
    return this.isHeld || this.isChangingElsewhere() || this.differsFromOtherTabs();
  }

  /** The person whom all tabs show now, by their hash. Empty after a sign-out. */
  activePerson(): string {
    return read('person');
  }

  /** Undefined while a tab is changing it, and once another person has signed in. */
  shownSorla(): string | undefined {
    const { person, sorla } = this.shown;
    const isChanging = [sorla, read('sorla')].includes(CHANGING);
    return isChanging || person !== read('person') ? undefined : sorla;
  }

  /** Pass the call that asks the backend which Sorla is open. Calls that write wait for it. */
  startCheck(check: Promise<unknown>): void {
    const limit = new Promise(resolve => setTimeout(resolve, LONGEST_CHECK));
    const end = Promise.race([check, limit]).catch(() => undefined);
    this.check = Promise.all([this.check, end]);
  }

  /**
   * Resolves after the check, also if it has failed. The page may show another Sorla then. No tab changes
   * the Sorla until the returned function is called.
   */
  async beginWrite(): Promise<() => void> {
    await this.check;
    return takeLock('shared');
  }

  /** Holds back the calls of this tab, or lets them go out again when the backend works in its Sorla. */
  holdCalls(isHeld: boolean): void {
    this.isHeld = isHeld;
    // A tab was closed before it could say which Sorla is open now.
    if (!isHeld && !read('sorla')) this.announce('sorla', this.shown.sorla);
  }

  /** Tells the other tabs which person or Sorla this one shows now. An empty hash means none. */
  announce(aspect: Aspect, hash: string): void {
    // Only the tab that is changing the Sorla knows which one will be open.
    if (aspect === 'sorla' && this.isChangingElsewhere()) return;
    this.share(aspect, hash);
    if (aspect === 'sorla') this.releaseLock();
  }

  /**
   * Holds back the calls of other tabs until this one announces the next Sorla. Only one tab at a
   * time can change it.
   */
  async announceSorlaChange(): Promise<void> {
    this.lock ??= takeLock().then(release => void (this.endChange = release));
    await this.lock;
    this.share('sorla', CHANGING);
  }

  /**
   * After a change without an answer, nobody knows which Sorla is open. All tabs restart, because the
   * start asks the backend. Until there is a connection, this one only holds back its calls.
   */
  async abandonSorlaChange(shownSorla: string): Promise<void> {
    SHARED.sorla.set('');
    this.shown.sorla = shownSorla;
    this.isHeld = true;
    this.releaseLock();
    if (await canRestart()) await this.restart();
    else void this.follow();
  }

  /** Resolves when no other tab is changing the Sorla. */
  async waitForOtherTabs(): Promise<void> {
    if (!this.isChangingElsewhere()) return;
    await whileLocked(async () => {
      if (this.isChangingElsewhere())
        await new Promise(resolve => setTimeout(resolve, ANNOUNCEMENT_DELAY));
      // The tab was closed, so nobody knows which Sorla is open until the backend says so.
      if (this.isChangingElsewhere()) SHARED.sorla.set('');
    });
  }

  private releaseLock(): void {
    if (!this.endChange) return;
    this.endChange();
    this.endChange = undefined;
    this.lock = undefined;
  }

  private isChangingElsewhere(): boolean {
    return read('sorla') === CHANGING && !this.endChange;
  }

  private share(aspect: Aspect, hash: string): void {
    SHARED[aspect].set(hash);
    this.shown[aspect] = read(aspect);
    this.isHeld = false;
  }

  private async follow(): Promise<void> {
    // A sign-out doesn't wait for anything.
    if (read('person') === this.shown.person) {
      await this.waitForOtherTabs();
      while (this.differsFromOtherTabs() && !(await canRestart()))
        await new Promise(resolve => setTimeout(resolve, CONNECTION_INTERVAL));
    }
    if (this.differsFromOtherTabs()) await this.restartUnlessChanged();
  }

  private async restartUnlessChanged(): Promise<void> {
    if (this.shownSorla() && (await this.findUnsavedChanges())?.hasAny()) return;
    await this.restart();
  }

  private differsFromOtherTabs(): boolean {
    return read('person') !== this.shown.person || read('sorla') !== this.shown.sorla;
  }

  /** Reloads the application with the current person and Sorla. */
  async restart(): Promise<void> {
    // Unsaved changes can't be saved any more, so the browser must not ask about them.
    (await this.findUnsavedChanges())?.release();
    location.replace('/');
  }

  /** Loads its code on demand, because the sign-in page does without it. */
  async findUnsavedChanges() {
    const leave = await import('#ui/leave/unsaved-changes.ts').catch(() => undefined);
    return leave && this.injector.get(leave.UnsavedChanges);
  }
}
