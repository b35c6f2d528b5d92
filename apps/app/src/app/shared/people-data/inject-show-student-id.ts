import { type Signal, computed, inject } from '@angular/core';
import { Permission } from '#domain/role/permission.ts';
import { SorlaSettingKey } from '#domain/setting/sorla-setting-key.ts';
import { PermissionsService } from '#app/session/permissions-service.ts';
import { SorlaFacade } from '#app/session/sorla-facade.ts';

/** Whether the user may see the ID numbers of others. */
export function injectShowStudentId(): Signal<boolean> {
  const permissions = inject(PermissionsService);
  const sorla = inject(SorlaFacade);
  const { SUPERADMIN, ADMINISTER_STUDENT_ID, VIEW_STUDENT_ID_DASHBOARD } = Permission;
  return computed(
    () =>
      permissions.hasPermission(SUPERADMIN) ||
      (!sorla.getSetting(SorlaSettingKey.HIDE_ID_NUM) &&
        permissions.hasPermission([ADMINISTER_STUDENT_ID, VIEW_STUDENT_ID_DASHBOARD], false)),
  );
}
