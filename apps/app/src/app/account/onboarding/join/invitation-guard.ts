import { inject } from '@angular/core';
import { type CanActivateFn, Router } from '@angular/router';
import { AuthInfoService } from '#app/session/auth-info-service.ts';
import { InvitationService } from './invitation-service.ts';

/** Joining needs an invitation, which is restored after a reload or a visit to another page. */
export const invitationGuard: CanActivateFn = async () => {
  const router = inject(Router);
  const { authInfo } = inject(AuthInfoService);
  if (await inject(InvitationService).restore()) return true;
  // New members who go back have used their invitation.
  return router.parseUrl(authInfo() ? '/' : '/landing2/join/choice');
};
