import { signal } from '@angular/core';

/** The user's search for activities. If they have to choose again, the next dialog receives it. */
export class ActivitySearch {
  readonly text = signal('');
  /** The teacher's hash. */
  readonly teacher = signal<string | null>(null);
}
