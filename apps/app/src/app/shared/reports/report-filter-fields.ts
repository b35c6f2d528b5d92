import { type Signal, computed, inject, resource } from '@angular/core';
import { PermissionsService } from '#app/session/permissions-service.ts';
import { SorlaService } from '#app/shared/sorla/sorla-service.ts';
import { Permission } from '#domain/role/permission.ts';
import type { SystemAlertSnackbarRef } from '#ui/alert/system-alert-snack-bar-service.ts';
import { FailureService } from '#ui/failure/failure-service.ts';
import type { FilterField } from '#ui/filter/filter-field.ts';
import type { FormSelectOption } from '#ui/select/form-select-option.ts';
import { retryWithLists } from '#ui/stream-manager/retry-with-lists.ts';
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
  const failures = inject(FailureService);
  let failure: SystemAlertSnackbarRef | undefined;
  const options = resource({
    defaultValue: [],
    loader: (): Promise<readonly FormSelectOption[]> =>
      loadOptions().catch((error: unknown) => {
        failure = failures.show(ReportFilterMessages.OPTIONS_ERROR, error, retry);
        return [];
      }),
  });
  const retry = () => {
    failure?.dismiss();
    failure = undefined;
    options.reload();
  };
  retryWithLists(() => !!failure, retry);
  return computed(() => ({
    type: 'multi-select',
    label,
    options: options.value(),
    loading: options.isLoading(),
  }));
}

export function injectGradeField(): Signal<FilterField> {
  const sorlaService = inject(SorlaService);
  return injectSelectField(ReportFilterMessages.GRADE, async () =>
    (await sorlaService.readSorlaGradeOptions()).map(grade => ({ label: grade, value: grade })),
  );
}
