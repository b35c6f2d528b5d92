import { Injector, Service, inject } from '@angular/core';

/** Says short texts to screen readers without showing them, also while a dialog is open. */
@Service()
export class Announcer {
  private readonly injector = inject(Injector);

  say(text: string): void {
    import('./announce.ts')
      .then(({ announce }) => announce(this.injector, text))
      .catch(() => undefined); // The page also shows what has happened.
  }
}
