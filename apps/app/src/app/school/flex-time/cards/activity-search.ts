import { signal } from '@angular/core';

/** What the user searches the activities for. Whoever lets them choose again hands it on. */
export class ActivitySearch {
  readonly text = signal('');
  /** A hash. */
  readonly teacher = signal<string | null>(null);
}
