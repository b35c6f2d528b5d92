import { Injector, Service, inject } from '@angular/core';

/** Says short texts to screen readers without showing them, also while a dialog is open. */
@Service()
export class Announcer {
  private readonly injector = inject(Injector);

  /** A text replaces an earlier one of the same topic that has not been said yet. */
  say(text: string, topic = text): void {
    import('./announce.ts')
      .then(({ announce }) => announce(this.injector, text, topic))
      .catch(() => undefined); // The page also shows what has happened.
  }
}
