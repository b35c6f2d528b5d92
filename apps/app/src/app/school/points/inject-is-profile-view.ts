import { type Signal, computed, inject } from '@angular/core';
import { ActivatedRoute, Router } from '@angular/router';

/** Whether the page is part of a person's profile, whose route carries their hash. */
export function injectIsProfileView(): Signal<boolean> {
  const route = inject(ActivatedRoute);
  const router = inject(Router);
  return computed(() => {
    router.lastSuccessfulNavigation();
    return route.snapshot.pathFromRoot.some(({ params }) => 'hash' in params);
  });
}
