import { inject } from '@angular/core';
import { type CanMatchFn, Router } from '@angular/router';
import { SorlaRoleType } from '#domain/role/sorla-role-type.ts';
import { AuthInfoService } from './auth-info-service.ts';

/**
 * Keeps a kiosk away from the sign-in and join pages. The kiosk has its own exit, which asks for
 * the PIN.
 */
export const kioskGuard: CanMatchFn = () => {
  const isKiosk = inject(AuthInfoService).authInfo()?.role === SorlaRoleType.KIOSK;
  return !isKiosk || inject(Router).parseUrl('/kiosk');
};
