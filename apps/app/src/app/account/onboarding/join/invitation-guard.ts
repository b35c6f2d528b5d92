import { inject } from '@angular/core';
import { type CanActivateFn, Router } from '@angular/router';
import { InvitationService } from './invitation-service.ts';

/** To join, one needs an invitation. After a reload, or a visit to another page, it is still there. */
export const invitationGuard: CanActivateFn = async () => {
  const router = inject(Router);
  const invitation = await inject(InvitationService).restore();
  return invitation ? true : router.parseUrl('/landing2/join/choice');
};
