import { Service, inject, signal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { Actions, ofType } from '@ngrx/effects';
import { AuthActions } from '#app/session/auth-store.ts';

/** Passes data from one sign-in page to the next. It is lost on a reload and when somebody signs out. */
@Service()
export class LandingService {
  readonly email = signal('');
  readonly pin = signal('');
  readonly personName = signal('');
  readonly sorlaName = signal('');
  readonly sorlaLogo = signal('');

  constructor() {
    // Offline, signing out doesn't reload the page, and the next person may use the same device.
    inject(Actions)
      .pipe(ofType(AuthActions.cleared), takeUntilDestroyed())
      .subscribe(() => {
        for (const known of [this.email, this.pin, this.personName, this.sorlaName, this.sorlaLogo])
          known.set('');
      });
  }

  /** Keeps the latest known names and logo. An empty text doesn't replace an earlier one. */
  greet({ personName = '', sorlaName = '', sorlaLogo = '' }): void {
    if (personName) this.personName.set(personName);
    if (sorlaName) this.sorlaName.set(sorlaName);
    if (sorlaLogo) this.sorlaLogo.set(sorlaLogo);
  }
}
