import { computed, inject } from '@angular/core';
import {
  PEOPLE_FIELD,
  injectSelectField,
  injectUserListField,
} from '#app/shared/reports/report-filter-fields.ts';
import type { ReportToggle } from '#app/shared/reports/report-page-config.ts';
import { HallPassCreatedBy, type HallPassFilterState } from '#domain/report/report-filters.ts';
import { HpmReportsMessages as Messages } from './hpm-reports-messages.ts';
import { HpmReportsService } from './hpm-reports-service.ts';

export const CREATED_BY: ReportToggle<HallPassFilterState> = {
  key: 'createdBy',
  label: Messages.CREATED_BY_LABEL,
  options: [
    { label: Messages.SELECT_OPTION_ALL, value: HallPassCreatedBy.ALL },
    { label: Messages.CREATED_BY_LABEL_STUDENT, value: HallPassCreatedBy.STUDENT },
    { label: Messages.CREATED_BY_LABEL_STAFF, value: HallPassCreatedBy.STAFF },
  ],
};

export const toOption = ({ id, name }: { id: number; name: string }) => ({
  label: name,
  value: id,
});

/** The filters that the report pages and scheduled reports share. */
export function injectHallPassFields() {
  const service = inject(HpmReportsService);
  const types = injectSelectField(Messages.SELECT_LABEL_TYPE, async () =>
    (await service.getHallPassTypes()).map(toOption),
  );
  const userList = injectUserListField();
  return computed(() => ({
    people: PEOPLE_FIELD,
    hallpassType: types(),
    ...userList,
  }));
}

export function injectHallPassFamily() {
  const shared = injectHallPassFields();
  const createdBy = { ...CREATED_BY, type: 'toggle-group' } as const;
  return { fields: computed(() => ({ ...shared(), createdBy })) };
}
