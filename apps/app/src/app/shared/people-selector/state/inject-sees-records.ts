import { inject } from '@angular/core';
import { Permission } from '#domain/role/permission.ts';
import { PermissionsService } from '#app/session/permissions-service.ts';

/**
 * Whether the user receives ID numbers and user lists. Students who run a group or an event choose
 * people by name, since a scan or a file would find nobody for them.
 */
export const injectSeesRecords = (): boolean =>
  inject(PermissionsService).hasPermission(
    [Permission.SORLA_PEOPLE_MANAGE, Permission.USER_LIST_VIEW],
    false,
  );
