/*
 * Decides whether the composer may open for a matched URL. A path with a content hash passes at
 * once. New content must be of a known kind that is offered in the menu, and the user needs the
 * right to publish it in the chosen place. A refusal redirects to the same page without the
 * composer.
 */
import { inject } from '@angular/core';
import { type CanActivateFn, Router } from '@angular/router';
import { Permission } from '#domain/role/permission.ts';
import { CONTENT_KINDS } from '#app/community/content/content-kind.ts';
import { CurrentGroupContextService } from '#app/community/content/current-group-context-service.ts';
import { PermissionsService } from '#app/session/permissions-service.ts';
import { SorlaFacade } from '#app/session/sorla-facade.ts';
import { GroupsFacade, findGroupHash } from '#app/shared/group-data/groups-facade.ts';
import type { ComposerParams } from './match-composer.ts';

/**
 * Allows new content only where the user may publish it. For existing content, the backend decides.
 */
export const mayComposeGuard: CanActivateFn = async ({ params, root }, { url }) => {
  const { context, contentHash, typeString } = params as ComposerParams;
  if (contentHash) return true;
  // Everything is injected before the first `await`, because `inject` works only while the guard
  // still runs synchronously.
  const groupContext = inject(CurrentGroupContextService);
  const groups = inject(GroupsFacade);
  const kind = inject(CONTENT_KINDS)().find(one => one.typeString === typeString);
  const permissions = inject(PermissionsService);
  const router = inject(Router);
  const sorla = inject(SorlaFacade);

  const mayPublish = async () => {
    if (!kind?.addMenu || kind.addMenu.isAvailable?.(sorla) === false) return false;
    if (context === 'program') return permissions.hasPermission(Permission.SUPERADMIN);
    if (context !== 'group') return groupContext.canPostKind(kind, '');
    await groups.dispatchLoadAll();
    const groupHash = findGroupHash(root);
    return !!groupHash && groupContext.canPostKind(kind, groupHash);
  };
  if (await mayPublish()) return true;
  const page = router.parseUrl(url);
  // Keeps the primary outlet and drops the others.
  const { primary } = page.root.children;
  page.root.children = primary ? { primary } : {};
  return page;
};
