/*
 * Tells as a signal whether the signed-in person may view hall-pass reports, which holds once
 * `hallPassReportScope` finds a scope for them; it must be called in an injection context.
 */
import { type Signal, computed, inject } from '@angular/core';
import { PermissionsService } from '#app/session/permissions-service.ts';
import { SorlaFacade } from '#app/session/sorla-facade.ts';
import { hallPassReportScope } from '#domain/hall-pass/hall-pass-reports.ts';
import { SorlaSettingKey } from '#domain/setting/sorla-setting-key.ts';

export function injectMayViewReports(): Signal<boolean> {
  const permissions = inject(PermissionsService);
  const sorla = inject(SorlaFacade);
  return computed(
    () =>
      !!hallPassReportScope({
        role: permissions.sorlaRoleType(),
        // Wrapped in a function so that the method keeps its `this`.
        hasPermission: permission => permissions.hasPermission(permission),
        mayStaffViewReports: sorla.getSetting(SorlaSettingKey.PASS_STAFF_VIEW_REPORTS),
      }),
  );
}
