import { inject } from '@angular/core';
import { type CanMatchFn, Router } from '@angular/router';
import { Store } from '@ngrx/store';
import { SorlaRoleType } from '#domain/role/sorla-role-type.ts';
import { AuthInfoService } from './auth-info-service.ts';
import { AuthActions } from './auth-store.ts';

const KIOSK = 'kiosk';

/**
 * Sends strangers to the sign-in pages, which lead back here, and keeps kiosks in the kiosk. Neither
 * download anything of the feature.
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
