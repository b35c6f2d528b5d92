import { Service } from '@angular/core';

/** Resolves `shown` when the first page is visible, so that less urgent code can load after it. */
@Service()
export class FirstPage {
  readonly shown: Promise<void>;
  /** Called when the splash screen has gone. */
  readonly markShown: () => void;

  constructor() {
    let markShown!: () => void;
    this.shown = new Promise(resolve => (markShown = resolve));
    this.markShown = markShown;
  }
}
