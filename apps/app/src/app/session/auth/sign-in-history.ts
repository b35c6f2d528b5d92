import { Location } from '@angular/common';
import { Service, inject } from '@angular/core';
import { type EntryState, entryIndexOf } from '#ui/back/layer-location-strategy.ts';

const KEY = 'signInStart';

/**
 * Knows where the pages of signing in begin in the history, so that Back can skip them afterwards. A
 * phone may close the page while the user reads the PIN in a mail, so this is kept over a reload.
 */
@Service()
export class SignInHistory {
  private readonly location = inject(Location);

  constructor() {
    // The tab last left a sign-in page without signing in there.
    if (!this.location.path().startsWith('/landing')) sessionStorage.removeItem(KEY);
  }

  /** Every page of signing in calls this when it opens. */
  enter(): void {
    sessionStorage.setItem(KEY, String(Math.min(this.first(), entryIndexOf(this.location))));
  }

  /** Makes Back on the present page lead to the one before the sign-in. */
  skip(): void {
    // Guards may have redirected the navigation to this page, and would have dropped a state given with it.
    const state = { ...(this.location.getState() as EntryState), base: this.first() };
    this.location.replaceState(this.location.path(true), '', state);
    sessionStorage.removeItem(KEY);
  }

  private first(): number {
    return Number(sessionStorage.getItem(KEY) ?? Infinity);
  }
}
