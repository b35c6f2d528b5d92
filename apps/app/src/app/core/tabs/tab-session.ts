import { DestroyRef, Injector, Service, inject } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { Subject, fromEvent, merge, of } from 'rxjs';
import { canRestart, waitForConnection } from '#platform/page/can-restart.ts';
import { DeviceSetting } from '#platform/storage/device-setting.ts';
import { RunningSaves } from '#ui/failure/running-saves.ts';
import { CHANGING, type Session, isOtherPerson } from './session.ts';
import { SorlaLock } from './sorla-lock.ts';

/** A released lock may reach other tabs before the announcement does. In milliseconds. */
const ANNOUNCEMENT_DELAY = 1000;

const SHARED = {
  person: new DeviceSetting('activePerson'),
  sorla: new DeviceSetting('activeSorla'),
};
type Aspect = keyof Session;

const read = (aspect: Aspect) => SHARED[aspect].get() ?? '';
const readStored = () => ({ person: read('person'), sorla: read('sorla') });

/**
 * All tabs share one sign-in, and the backend keeps one open Sorla for each person. When another tab
 * changes either, this one makes no more calls and restarts. Only a form with unsaved changes keeps it
 * open in its Sorla, until `OpenSorlaService` has asked the user.
 */
@Service()
export class TabSession {
  private readonly destroyRef = inject(DestroyRef);
  private readonly injector = inject(Injector);
  /** True while the person works in another Sorla on another device. */
  private isHeld = false;
  /** How often this tab has learned who is signed in, or which Sorla is open. */
  private updates = 0;
  /** Resolves when this tab has the lock for changing the Sorla. */
  private lock: Promise<void> | undefined;
  /** Releases the lock while this tab is changing the Sorla. */
  private endChange: (() => void) | undefined;
  private readonly sorlaLock = new SorlaLock();
  /** True while the page still shows the former Sorla, although the next one is open. It must not save anything. */
  isPageOutdated = false;

  /**
   * Emits when calls succeed again because the person has returned to the Sorla on this page, or the backend
   * after a start without it.
   */
  readonly returned = new Subject<void>();
  /** The person and the Sorla on this page. */
  readonly shown = readStored();
  /** The session check of the start-up, for which calls that write wait. */
  sessionCheck = { end: Promise.resolve<unknown>(undefined), mayTakeLong: false };

  constructor() {
    // A save may consist of several calls, or wait for its turn before the first one.
    inject(RunningSaves).begun.subscribe(save => void this.keepSorlaDuring(save));
  }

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
  state() {
    const isChanging = !!this.endChange || this.isPageOutdated;
    return { stored: readStored(), isChanging, isHeld: this.isHeld };
  }

  /** The person whom all tabs show now, by their hash. Empty after a sign-out. */
  activePerson(): string {
    return read('person');
  }

  /** Other tabs keep their pages until somebody has signed in here. */
  beginSignIn(): void {
    this.announce('person', CHANGING);
  }

  /** Call this when nobody is signed in on this page any more. */
  endSession(): void {
    if (this.shown.person !== CHANGING) this.announce('person', '');
  }

  /** Whether the person on this page has gone to sign in again in another tab. */
  isSigningInElsewhere(): boolean {
    return read('person') === CHANGING && this.shown.person !== CHANGING;
  }

  /** Undefined while a tab is changing it, and once another person has signed in. */
  shownSorla(): string | undefined {
    const { sorla } = this.shown;
    const stored = readStored();
    const isChanging = [sorla, stored.sorla].includes(CHANGING);
    return isChanging || isOtherPerson(this.shown, stored) ? undefined : sorla;
  }

  /**
   * Call this before asking the backend which Sorla is open. The returned function says whether the answer
   * counts. If any tab has learned something else meanwhile, nobody knows which is newer, so ask again.
   */
  beginQuestion(): (openSorla: string | undefined) => boolean {
    const shown = this.shownSorla();
    const stored = read('sorla');
    const { updates } = this;
    return openSorla => {
      const isContradicted = updates !== this.updates && this.isHeld !== (openSorla !== shown);
      const isUnchanged = shown === this.shownSorla() && stored === read('sorla');
      return shown !== undefined && isUnchanged && !isContradicted;
    };
  }

  /** Holds back the calls of this tab, or lets them go out again when the backend works in its Sorla. */
  holdCalls(isHeld: boolean): void {
    const isReturn = this.isHeld && !isHeld;
    this.isHeld = isHeld;
    this.updates += 1;
    // Another tab has left this Sorla, or was closed before it could say which one is open now.
    if (!isHeld && read('sorla') !== this.shown.sorla) this.announce('sorla', this.shown.sorla);
    if (isReturn) this.returned.next();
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
    this.lock ??= this.sorlaLock.takeAlone().then(release => void (this.endChange = release));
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
    this.holdCalls(true);
    this.releaseLock();
    if (await canRestart()) await this.restart();
    else void this.follow();
  }

  /** No tab changes the Sorla until the returned function is called. */
  keepSorla(): Promise<() => void> {
    return this.sorlaLock.share();
  }

  /** Resolves when no other tab is changing the Sorla. */
  async waitForOtherTabs(): Promise<void> {
    if (!this.isChangingElsewhere()) return;
    const release = await this.keepSorla();
    if (this.isChangingElsewhere())
      await new Promise(resolve => setTimeout(resolve, ANNOUNCEMENT_DELAY));
    // The tab was closed, so nobody knows which Sorla is open until the backend says so.
    if (this.isChangingElsewhere()) SHARED.sorla.set('');
    release();
  }

  private async keepSorlaDuring(save: Promise<unknown>): Promise<void> {
    const release = await this.keepSorla();
    await Promise.allSettled([save]);
    release();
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
    // The details of a Sorla may change while the person works in another one.
    if (hash !== this.shown[aspect]) this.isHeld = false;
    this.updates += 1;
    SHARED[aspect].set(hash);
    this.shown[aspect] = read(aspect);
  }

  private async follow(): Promise<void> {
    // A sign-out doesn't wait for anything.
    if (!isOtherPerson(this.shown, readStored())) {
      await this.waitForOtherTabs();
      await waitForConnection(() => this.differsFromOtherTabs());
    }
    if (this.differsFromOtherTabs()) await this.restartUnlessChanged();
  }

  /** Restarts, so that the page shows nothing of the former session. Forms with unsaved changes stay open. */
  async restartUnlessChanged(): Promise<void> {
    if (this.shownSorla() && (await this.findUnsavedChanges())?.hasAny()) return;
    await this.restart();
  }

  private differsFromOtherTabs(): boolean {
    const stored = readStored();
    return isOtherPerson(this.shown, stored) || stored.sorla !== this.shown.sorla;
  }

  /** Reloads the application with the current person and Sorla. */
  async restart(): Promise<void> {
    // Unsaved changes can't be saved any more, so the browser must not ask about them.
    (await this.findUnsavedChanges())?.release();
    location.replace('/');
  }

  /** Restarts when the application can be loaded. Otherwise, a restart would leave an empty page. */
  async restartOnceOnline(): Promise<void> {
    await waitForConnection(() => true);
    await this.restart();
  }

  /** Loads its code on demand, because the sign-in page does without it. */
  async findUnsavedChanges() {
    const leave = await import('#ui/leave/unsaved-changes.ts').catch(() => undefined);
    return leave && this.injector.get(leave.UnsavedChanges);
  }
}
