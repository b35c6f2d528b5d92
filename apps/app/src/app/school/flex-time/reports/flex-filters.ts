/*
 * Builds the filter fields for activities, check-in statuses and user lists as a signal, so that
 * they follow the options as those arrive. The functions call inject and therefore need an
 * injection context. The family variant puts one people field in front of the same shared fields.
 */
import { computed, inject } from '@angular/core';
import {
  PEOPLE_FIELD,
  injectSelectField,
  injectUserListField,
} from '#app/shared/reports/report-filter-fields.ts';
import { FlexCheckinStatus } from '#domain/report/report-filters.ts';
import { FlexTimeActivitiesService } from '../shared/flex-time-activities-service.ts';
import { FtmReportsFilterMessages as Messages } from './ftm-reports-messages.ts';

/**
 * The enum values serve both as the label and as the value of an option.
 */
const STATUSES = Object.values(FlexCheckinStatus).map(value => ({ label: value, value }));

/** The filters that the report pages and scheduled reports share. */
export function injectFlexFields() {
  const service = inject(FlexTimeActivitiesService);
  // An option shows the name of the activity but filters by its ID, so activities with the same
  // name stay apart.
  const activities = injectSelectField(Messages.SELECT_ACTIVITY, async () =>
    (await service.fetchAll()).map(({ id, name }) => ({ label: name, value: id })),
  );
  const userList = injectUserListField();
  return computed(() => ({
    activities: activities(),
    checkinStatuses: {
      type: 'multi-select' as const,
      label: Messages.SELECT_CHECKIN_STATUS,
      options: STATUSES,
    },
    ...userList,
  }));
}

export function injectFlexFamily() {
  const shared = injectFlexFields();
  return { fields: computed(() => ({ people: PEOPLE_FIELD, ...shared() })) };
}
