import { computed, inject } from '@angular/core';
import { RolesService } from '#app/session/roles/roles-service.ts';
import {
  PEOPLE_FIELD,
  injectGradeField,
  injectSelectField,
  injectUserListField,
} from '#app/shared/reports/report-filter-fields.ts';
import { SorlaRoleType } from '#domain/role/sorla-role-type.ts';
import { CheckinService } from '../checkin-service.ts';
import { CheckinReportsMessages as Messages } from './checkin-reports-messages.ts';

/** The filters that the report pages and scheduled reports share. */
export function injectCheckinFields() {
  const [checkins, roleService] = [inject(CheckinService), inject(RolesService)];
  const reasons = injectSelectField(Messages.REASON, async () =>
    (await checkins.getReasons()).map(({ id, name }) => ({ label: name, value: id })),
  );
  const roles = injectSelectField(Messages.ROLE, async () =>
    (await roleService.getRoles()).map(({ name, roleType }) => ({ label: name, value: roleType })),
  );
  const grades = injectGradeField();
  const userList = injectUserListField();
  return computed(() => ({
    people: PEOPLE_FIELD,
    reason: reasons(),
    grade: grades(),
    role: roles(),
    ...userList,
  }));
}

export function injectCheckinFamily() {
  const shared = injectCheckinFields();
  const ofSorla = ({ value }: { value: unknown }) => value !== SorlaRoleType.SUPERADMIN;
  return {
    fields: computed(() => {
      const { role, ...others } = shared();
      return { ...others, role: { ...role, options: role.options?.filter(ofSorla) ?? [] } };
    }),
  };
}
