import { inject } from '@angular/core';
import { type CanMatchFn, Router } from '@angular/router';
import { Store } from '@ngrx/store';
import { SorlaRoleType } from '#domain/role/sorla-role-type.ts';
import { AuthInfoService } from './auth-info-service.ts';
import { AuthActions } from './auth-store.ts';

const KIOSK = 'kiosk';

/**
 * Sends signed-out users to the sign-in, which leads back to the page, and keeps kiosks in the
 * kiosk. In both cases the feature's code isn't downloaded.
 */
export const authGuard: CanMatchFn = ({ path }) => {
  const router = inject(Router);
  const { authInfo } = inject(AuthInfoService);
  if (authInfo()) {
    const isAllowed = authInfo()?.role !== SorlaRoleType.KIOSK || path === KIOSK;
    return isAllowed || router.parseUrl(`/${KIOSK}`);
  }
  const preAuthUrl = String(router.currentNavigation()?.extractedUrl ?? '/');
  inject(Store).dispatch(AuthActions.setPreAuthRoute({ preAuthUrl }));
  return router.parseUrl('/landing');
};
