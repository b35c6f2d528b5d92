import { type Signal, computed, inject } from '@angular/core';
import { Permission } from '#domain/role/permission.ts';
import { PermissionsService } from '#app/session/permissions-service.ts';

/**
 * Whether the page shows the content of all Sorlas. The route's `globalContent` applies only to
 * super administrators.
 */
export function injectCoversAllSorlas(globalContent: () => boolean): Signal<boolean> {
  const permissions = inject(PermissionsService);
  return computed(() => globalContent() && permissions.hasPermission(Permission.SUPERADMIN));
}
