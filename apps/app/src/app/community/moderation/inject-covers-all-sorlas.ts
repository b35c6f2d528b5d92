import { type Signal, computed, inject } from '@angular/core';
import { Permission } from '#domain/role/permission.ts';
import { PermissionsService } from '#app/session/permissions-service.ts';

/** A route's `globalContent` counts only for super administrators. */
export function injectCoversAllSorlas(globalContent: () => boolean): Signal<boolean> {
  const permissions = inject(PermissionsService);
  return computed(() => globalContent() && permissions.hasPermission(Permission.SUPERADMIN));
}
