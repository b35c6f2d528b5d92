import { Service } from '@angular/core';

/** Knows when people see the first page. What it does without loads afterwards. */
@Service()
export class FirstPage {
  readonly shown: Promise<void>;
  /** Called by the root component. */
  readonly tellShown: () => void;

  constructor() {
    let tellShown!: () => void;
    this.shown = new Promise(resolve => (tellShown = resolve));
    this.tellShown = tellShown;
  }
}
