/*
 * Works out which URL remains once the assigner in the modal outlet is gone.
 */
import type { Router, UrlTree } from '@angular/router';
import { OverlayOutlet } from '#ui/outlet/overlay-outlet.ts';
import type { SelectionAssignerParams } from './selection-assigner-routes.ts';

const OWN_PARAMS: readonly (keyof SelectionAssignerParams)[] = [
  'tab',
  'originUrl',
  'importBehaviors',
];

/** Returns the URL without the assigner and its parameters. */
export function pageBeneath(router: Router, url: string): UrlTree {
  // Parsing creates a separate tree, so the deletions below don't touch the router's current
  // state.
  const tree = router.parseUrl(url);
  Reflect.deleteProperty(tree.root.children, OverlayOutlet.MODAL);
  for (const name of OWN_PARAMS) Reflect.deleteProperty(tree.queryParams, name);
  return tree;
}
