import { Injector, inject } from '@angular/core';
import { Store } from '@ngrx/store';
import { firstValueFrom, skipWhile } from 'rxjs';
import { Identity } from '#platform/identity/identity.ts';
import { injectWhenNeeded } from '#platform/load/inject-when-needed.ts';
import { FailureService } from '#ui/failure/failure-service.ts';
import { PRE_AUTH_PERSON, PRE_AUTH_URL } from '../session/auth-effects.ts';
import { AuthActions } from '#app/session/auth-store.ts';
import { SorlaFacade } from '#app/session/sorla-facade.ts';
import { TabSession } from '#app/core/tabs/tab-session.ts';

/** Restores a stored session. Navigation waits until it is known who is signed in, and where. */
export async function startSession(): Promise<void> {
  const identity = inject(Identity);
  const injector = inject(Injector);
  const sorlaFacade = inject(SorlaFacade);
  const failures = inject(FailureService);
  const store = inject(Store);
  const tab = inject(TabSession);
  const authService = injectWhenNeeded(
    async () => (await import('../session/auth/auth-service.ts')).AuthService,
  );

  const preAuthUrl = sessionStorage.getItem(PRE_AUTH_URL);
  const preAuthPerson = sessionStorage.getItem(PRE_AUTH_PERSON) ?? '';
  if (preAuthUrl) store.dispatch(AuthActions.setPreAuthRoute({ preAuthUrl, preAuthPerson }));
  identity.claims$.pipe(skipWhile(claims => !claims)).subscribe(sorla => {
    if (sorla) store.dispatch(AuthActions.updatedAuthToken({ sorla }));
    // A form on this page must not be lost while its user signs in again.
    else if (tab.isSigningInElsewhere()) void tab.restartUnlessChanged();
    else store.dispatch(AuthActions.cleared());
  });
  if (!(await firstValueFrom(identity.claims$))) return;

  await sorlaFacade.startup();
  // The check needs the other service's code too, so both load together.
  const verified = Promise.all([import('../session/auth/restored-session.ts'), authService()])
    .then(([{ RestoredSession }]) => injector.get(RestoredSession).verify())
    .catch(failures.report);
  tab.sessionCheck = { end: verified, mayTakeLong: sorlaFacade.mayHaveOthers() };
  // Guards need the Sorla's modules and settings, so wait unless they were cached.
  if (!sorlaFacade.sorlaInfo()) await verified;
  // If this took too long, the sign-in page is open.
  store.dispatch(AuthActions.restored());
}
