import { inject } from '@angular/core';
import { type CanActivateFn, Router } from '@angular/router';
import { AuthInfoService } from '#app/session/auth-info-service.ts';
import { InvitationService } from './invitation-service.ts';

/** To join, one needs an invitation. After a reload, or a visit to another page, it is still there. */
export const invitationGuard: CanActivateFn = async () => {
  const router = inject(Router);
  const { authInfo } = inject(AuthInfoService);
  if (await inject(InvitationService).restore()) return true;
  // Back leads new members here, who have used their invitation.
  return router.parseUrl(authInfo() ? '/' : '/landing2/join/choice');
};
