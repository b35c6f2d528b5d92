import { Location } from '@angular/common';
import { Service, inject } from '@angular/core';
import { type EntryState, entryIndexOf } from '#ui/back/layer-location-strategy.ts';

/** Knows where the pages of signing in begin in the history, so that Back can skip them afterwards. */
@Service()
export class SignInHistory {
  private readonly location = inject(Location);
  private first = Infinity;

  /** Every page of signing in calls this when it opens. */
  enter(): void {
    this.first = Math.min(this.first, entryIndexOf(this.location));
  }

  /** Makes Back on the present page lead to the one before the sign-in. */
  skip(): void {
    // Guards may have redirected the navigation to this page, and would have dropped a state given with it.
    const state = { ...(this.location.getState() as EntryState), base: this.first };
    this.location.replaceState(this.location.path(true), '', state);
    this.first = Infinity;
  }
}
