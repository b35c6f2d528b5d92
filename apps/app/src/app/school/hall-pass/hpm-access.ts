import { type Signal, computed, inject } from '@angular/core';
import { PermissionsService, SorlaFacade } from '#app/session';
import { hallPassReportScope } from '#domain/hall-pass';
import { SorlaSettingKey } from '#domain/setting';

export function injectMayViewReports(): Signal<boolean> {
  const permissions = inject(PermissionsService);
  const sorla = inject(SorlaFacade);
  return computed(
    () =>
      !!hallPassReportScope({
        role: permissions.sorlaRoleType(),
        hasPermission: permission => permissions.hasPermission(permission),
        mayStaffViewReports: sorla.getSetting(SorlaSettingKey.PASS_STAFF_VIEW_REPORTS),
      }),
  );
}
