import { Injector, type Provider, inject } from '@angular/core';
import { Router } from '@angular/router';
import { Store } from '@ngrx/store';
import { filter, firstValueFrom } from 'rxjs';
import { SIGN_IN_AGAIN } from '#ui/source/sign-in-again.ts';
import { TabSession } from '#app/core/tabs/tab-session.ts';
import { AuthInfoService } from '#app/session/auth-info-service.ts';
import { AuthActions, authFeature } from '#app/session/auth-store.ts';

export function provideSignInAgain(): Provider {
  return {
    provide: SIGN_IN_AGAIN,
    useFactory: () => {
      const injector = inject(Injector);
      return () => signInAgain(injector);
    },
  };
}

async function signInAgain(injector: Injector): Promise<void> {
  const { AuthService } = await import('./auth-service.ts');
  const router = injector.get(Router);
  const store = injector.get(Store);
  const preAuthUrl = router.url.startsWith('/landing') ? '' : router.url;
  const preAuthPerson = injector.get(AuthInfoService).authPersonHash();
  // Leaving the page may ask about unsaved changes. Users who stay must still be signed in to save
  // them.
  if (!(await router.navigateByUrl('/landing'))) return;

  injector.get(TabSession).beginSignIn();
  await injector.get(AuthService).logout({ forceReload: false });
  const isSignedOut = store
    .select(authFeature.selectAuthTokenPayload)
    .pipe(filter(payload => !payload));
  // The sign-out clears the remembered page, so store it only after that.
  await firstValueFrom(isSignedOut);
  store.dispatch(AuthActions.setPreAuthRoute({ preAuthUrl, preAuthPerson }));
}
