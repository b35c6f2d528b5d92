import { ApplicationRef, Service, inject, signal } from '@angular/core';

/** Tells lists that draw only the rows in view when the page is printed, where nobody can scroll. */
@Service()
export class Printing {
  private readonly application = inject(ApplicationRef);
  private readonly active = signal(false);
  readonly isPrinting = this.active.asReadonly();

  constructor() {
    // The browser takes the page as it is when the event ends.
    addEventListener('beforeprint', () => {
      this.active.set(true);
      this.application.tick();
    });
    addEventListener('afterprint', () => this.active.set(false));
  }
}
