import { Service, signal } from '@angular/core';

/** What one page of signing in learns for the next. It lasts as long as the application runs. */
@Service()
export class LandingService {
  readonly email = signal('');
  readonly pin = signal('');
  readonly personName = signal('');
  readonly sorlaName = signal('');
  readonly sorlaLogo = signal('');

  /** Keeps what was told last of somebody; an empty text tells nothing. */
  greet({ personName = '', sorlaName = '', sorlaLogo = '' }): void {
    if (personName) this.personName.set(personName);
    if (sorlaName) this.sorlaName.set(sorlaName);
    if (sorlaLogo) this.sorlaLogo.set(sorlaLogo);
  }
}
