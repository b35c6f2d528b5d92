import { type Signal, computed, inject, resource } from '@angular/core';
import { PermissionsService } from '#app/session/permissions-service.ts';
import { SorlaService } from '#app/shared/sorla/sorla-service.ts';
import { Permission } from '#domain/role/permission.ts';
import type { FilterField } from '#ui/filter/filter-field.ts';
import { showLoadFailure } from '#ui/load-status/show-load-failure.ts';
import type { FormSelectOption } from '#ui/select/form-select-option.ts';
import { ReportFilterMessages } from './report-messages.ts';

export const PEOPLE_FIELD: FilterField = {
  type: 'people-search',
  label: ReportFilterMessages.PEOPLE,
};

/**
 * The user list field, or nothing for users who may not see user lists. Spread it among the other
 * fields.
 */
export function injectUserListField(): { readonly userList?: FilterField } {
  const permissions = [Permission.SORLA_PEOPLE_MANAGE, Permission.USER_LIST_VIEW];
  if (!inject(PermissionsService).hasPermission(permissions, false)) return {};
  return { userList: { type: 'user-list', label: ReportFilterMessages.USER_LIST } };
}

/** A multiple-choice field that loads its options. After a failure it offers to try again. */
export function injectSelectField(
  label: string,
  loadOptions: () => Promise<readonly FormSelectOption[]>,
): Signal<FilterField> {
  const options = resource({ loader: loadOptions });
  showLoadFailure(options, ReportFilterMessages.OPTIONS_ERROR);
  return computed(() => ({
    type: 'multi-select',
    label,
    options: options.hasValue() ? options.value() : [],
    loading: options.isLoading(),
  }));
}

export function injectGradeField(): Signal<FilterField> {
  const sorlaService = inject(SorlaService);
  return injectSelectField(ReportFilterMessages.GRADE, async () =>
    (await sorlaService.readSorlaGradeOptions()).map(grade => ({ label: grade, value: grade })),
  );
}
