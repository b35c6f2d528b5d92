import { inject } from '@angular/core';
import { Router } from '@angular/router';

/**
 * Returns a function that leads from this page to where it was opened, which may be another overlay.
 * It resolves to false if that is unknown, as after a reload. Call it while the page is created.
 */
export function injectReturnToOrigin(): () => Promise<boolean> {
  const router = inject(Router);
  const { previousNavigation, extras } = router.currentNavigation() ?? {};
  const url = extras?.replaceUrl ? undefined : previousNavigation?.finalUrl;
  return async () => !!url && router.navigateByUrl(url, { replaceUrl: true });
}
