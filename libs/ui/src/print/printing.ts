import { ApplicationRef, Service, inject, signal } from '@angular/core';

/** Knows when the page is printed. Lists then render all rows, not only the visible ones. */
@Service()
export class Printing {
  private readonly application = inject(ApplicationRef);
  private readonly active = signal(false);
  readonly isPrinting = this.active.asReadonly();

  constructor() {
    // The browser prints the page as it is when the event ends.
    addEventListener('beforeprint', () => {
      this.active.set(true);
      this.application.tick();
    });
    addEventListener('afterprint', () => this.active.set(false));
  }
}
