import { Service, signal } from '@angular/core';

/** Passes data from one sign-in page to the next. It is lost on a reload. */
@Service()
export class LandingService {
  readonly email = signal('');
  readonly pin = signal('');
  readonly personName = signal('');
  readonly sorlaName = signal('');
  readonly sorlaLogo = signal('');

  /** Keeps the latest known names and logo. An empty text doesn't replace an earlier one. */
  greet({ personName = '', sorlaName = '', sorlaLogo = '' }): void {
    if (personName) this.personName.set(personName);
    if (sorlaName) this.sorlaName.set(sorlaName);
    if (sorlaLogo) this.sorlaLogo.set(sorlaLogo);
  }
}
