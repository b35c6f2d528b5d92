import { inject } from '@angular/core';
import { type CanMatchFn, Router } from '@angular/router';

const RETURN_PAGES = ['sso-return', 'rosterstream-callback'];

/** Clever returns people to any page, with the proof of their identity in the query. */
export const ssoReturnGuard: CanMatchFn = (_route, segments, { queryParams }) => {
  const isReturn =
    String(queryParams['provider']).toLowerCase() === 'clever' &&
    !RETURN_PAGES.includes(segments.at(-1)?.path ?? '');
  return isReturn && inject(Router).createUrlTree(['/landing/sso-return'], { queryParams });
};
