import { DialogRef } from '@angular/cdk/dialog';
import { DestroyRef, inject } from '@angular/core';
import { ActivatedRoute, type ActivatedRouteSnapshot } from '@angular/router';
import { OverlayHost } from '../layer/overlay-host.ts';
import { type ProtectedForm, UnsavedChanges } from './unsaved-changes.ts';

/**
 * Asks the user before the calling component closes while `isChanged` returns true. That covers
 * Escape, the close button, Back, links and reloads. Call it in an injection context.
 */
export function protectChanges(
  isChanged: () => boolean,
  options: Partial<Omit<ProtectedForm, 'isChanged' | 'layer'>> = {},
): void {
  const host = inject(OverlayHost);
  const layer = inject<DialogRef>(DialogRef, { optional: true });
  const route = inject(ActivatedRoute, { optional: true });
  const end = inject(UnsavedChanges).add({
    isChanged,
    layer,
    question: () => undefined,
    isGuess: () => false,
    isLostBy: next =>
      (!!layer && host.isClosedBy(layer, next.url)) ||
      // A route with its own guard asks its own question.
      (!!route && !route.routeConfig?.canDeactivate && !contains(next.root, route.snapshot)),
    ...options,
  });
  inject(DestroyRef).onDestroy(end);
}

function contains(root: ActivatedRouteSnapshot, route: ActivatedRouteSnapshot): boolean {
  let match: ActivatedRouteSnapshot | undefined = root;
  for (const { routeConfig, url } of route.pathFromRoot.slice(1)) {
    match = match?.children.find(
      child => child.routeConfig === routeConfig && String(child.url) === String(url),
    );
  }
  return !!match;
}
