import { computed, inject } from '@angular/core';
import {
  CONSEQUENCE_KIND_OPTIONS,
  CONSEQUENCE_STATUS_OPTIONS,
} from '#domain/behavior/consequence-rules.ts';
import { ReportType } from '#domain/report/report-type.ts';
import {
  PEOPLE_FIELD,
  injectGradeField,
  injectSelectField,
  injectUserListField,
} from '#app/shared/reports/report-filter-fields.ts';
import { BehaviorService } from '../behavior-service.ts';
import { toTypeOption } from '../type-options.ts';
import { BmReportsMessages as Messages } from './bm-reports-messages.ts';

/** The filters that the report pages and scheduled reports share. */
export function injectBehaviorFields() {
  const behaviors = inject(BehaviorService);
  const types = injectSelectField(Messages.SELECT_LABEL_TYPE, async () =>
    (await behaviors.getTypes()).map(toTypeOption),
  );
  const consTypes = injectSelectField(Messages.SELECT_LABEL_CONS_TYPE, async () =>
    (await behaviors.getConsTypes()).map(toTypeOption),
  );
  const grades = injectGradeField();
  const userList = injectUserListField();
  return computed(() => ({
    people: PEOPLE_FIELD,
    grades: grades(),
    ...userList,
    types: types(),
    consTypes: consTypes(),
    consCatTypes: {
      type: 'multi-select' as const,
      label: Messages.SELECT_LABEL_CONS_CAT_TYPE,
      options: CONSEQUENCE_KIND_OPTIONS,
    },
    consStatus: {
      type: 'multi-select' as const,
      label: Messages.SELECT_LABEL_CONS_STATUS,
      options: CONSEQUENCE_STATUS_OPTIONS,
    },
  }));
}

export function injectBehaviorFamily() {
  const behaviors = inject(BehaviorService);
  return {
    fields: injectBehaviorFields(),
    initialFilter: async (type: string) => {
      const tardyId = type === ReportType.PBIS_TARDY ? await behaviors.getTardyTypeId() : undefined;
      return tardyId === undefined ? {} : { types: [tardyId] };
    },
  };
}
