import { DOCUMENT, DestroyRef, Injector, Service, inject } from '@angular/core';
import { DeviceSetting } from '#platform/storage/device-setting.ts';

/** Stored instead of a Sorla while a tab is changing it and the backend may be in either one. */
const CHANGING = '?';
/** How long other tabs wait for that change, in milliseconds. The tab that makes it may be closed. */
const LONGEST_CHANGE = 20_000;

const SHARED = {
  person: new DeviceSetting('activePerson'),
  sorla: new DeviceSetting('activeSorla'),
};
type Aspect = keyof typeof SHARED;

const read = (aspect: Aspect) => SHARED[aspect].get() ?? '';

/**
 * All tabs share one sign-in, and the backend keeps one open Sorla for each person. When another tab
 * changes either, this one makes no more calls and restarts. Only a form with unsaved changes keeps it
 * open in its Sorla, until `OpenSorlaService` has asked the user.
 */
@Service()
export class TabSession {
  private readonly injector = inject(Injector);
  private readonly shown = { person: read('person'), sorla: read('sorla') };
  /** True while the person works in another Sorla on another device. */
  private isHeld = false;
  private timer: ReturnType<typeof setTimeout> | undefined;

  constructor() {
    const { defaultView } = inject(DOCUMENT);
    const follow = () => this.follow();
    // A page that returns from the back/forward cache has missed its storage events.
    const events = ['storage', 'pageshow'];
    for (const event of events) defaultView?.addEventListener(event, follow);
    inject(DestroyRef).onDestroy(() => {
      for (const event of events) defaultView?.removeEventListener(event, follow);
    });
  }

  /** Reads the storage itself, because a tab in the background may get its events late. */
  isOutdated(): boolean {
    return this.isHeld || this.differsFromOtherTabs();
  }

  /** Undefined while a tab is changing it, and once another person has signed in. */
  shownSorla(): string | undefined {
    const { person, sorla } = this.shown;
    const isChanging = [sorla, read('sorla')].includes(CHANGING);
    return isChanging || person !== read('person') ? undefined : sorla;
  }

  /** Holds back the calls of this tab, or lets them go out again. */
  holdCalls(isHeld: boolean): void {
    this.isHeld = isHeld;
  }

  /** Tells the other tabs which person or Sorla this one shows now. An empty hash means none. */
  announce(aspect: Aspect, hash: string): void {
    SHARED[aspect].set(hash);
    this.shown[aspect] = read(aspect);
    this.isHeld = false;
  }

  /** Holds back the calls of other tabs until the next Sorla is announced. */
  announceSorlaChange(): void {
    this.announce('sorla', CHANGING);
  }

  private follow(): void {
    clearTimeout(this.timer);
    if (!this.differsFromOtherTabs()) return;
    const delay = read('sorla') === CHANGING ? LONGEST_CHANGE : 0;
    this.timer = setTimeout(() => void this.restartUnlessChanged(), delay);
  }

  private async restartUnlessChanged(): Promise<void> {
    const isInOtherSorla = !!this.shownSorla() && !!read('sorla');
    if (isInOtherSorla && (await this.findUnsavedChanges())?.hasAny()) return;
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

  private async findUnsavedChanges() {
    const leave = await import('#ui/leave/unsaved-changes.ts').catch(() => undefined);
    return leave && this.injector.get(leave.UnsavedChanges);
  }
}
