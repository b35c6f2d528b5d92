import { type SchemaPath, min, schema, validate } from '@angular/forms/signals';
import { isEmail } from '#domain/email/is-email.ts';
import type { FlexFilterState } from '#domain/report/report-filters.ts';
import { ReportCategory, reportTypeToCategory } from '#domain/report/report-category.ts';
import { ScheduledReportType } from '#domain/report/scheduled-report-type.ts';
import { Weekday } from '#domain/schedule/weekday.ts';
import {
  DeliveryType,
  type SisTemplate,
  isTardyReport,
} from '#domain/scheduled-report/scheduled-report-options.ts';
import { ScheduledReportFrequency } from '#domain/scheduled-report/scheduled-report-frequency.ts';
import type { ScheduledReportRecord } from '#domain/scheduled-report/scheduled-report-mappers.ts';
import { toEnumValue } from '#domain/type/enum-value.ts';
import { toFormValue } from '#ui/crud-form/to-form-value.ts';
import { requiredText } from '#ui/form/required-text.ts';
import { REPORT_TYPES, type ReportFilter, offeredFilter, peopleKeysOf } from '../report-types.ts';
import { ReportsEditMessages as Messages } from './reports-edit-messages.ts';

export interface ReportForm {
  readonly name: string;
  readonly reportType: ScheduledReportType;
  readonly filters: ReportFilter;
  readonly frequency: number;
  readonly time: string;
  readonly day: Weekday;
  readonly periodWaitToSend: number | null;
  readonly bellSchedules: readonly number[];
  readonly deliveryType: readonly DeliveryType[];
  readonly email: readonly string[];
  readonly sftpHost: string;
  readonly sftpUserName: string;
  readonly sftpPassword: string;
  readonly sisTemplate: SisTemplate | '';
  readonly behaviorCode: string;
}

const { Daily, Periodic, Weekly } = ScheduledReportFrequency;

/** In minutes. */
const DEFAULT_WAIT = 10;

export const NEW_REPORT: ReportForm = {
  name: '',
  reportType: ScheduledReportType.PBIS_HISTORY,
  filters: {},
  frequency: Daily,
  time: '16:00',
  day: Weekday.FRIDAY,
  periodWaitToSend: null,
  bellSchedules: [],
  deliveryType: [DeliveryType.EMAIL],
  email: [],
  sftpHost: '',
  sftpUserName: '',
  sftpPassword: '',
  sisTemplate: '',
  behaviorCode: '',
};

/**
 * Returns the filters to keep when the type changes. Filters that the new type doesn't offer stay
 * in the form, but aren't saved.
 */
function keptFilters({ reportType, filters }: ReportForm, wanted: ScheduledReportType) {
  const category = reportTypeToCategory(wanted);
  const isOtherForm = category !== reportTypeToCategory(reportType);
  if (isOtherForm || category === ReportCategory.PBIS) return {};
  if (category === ReportCategory.FLEX) return filters;
  const people: readonly string[] = peopleKeysOf(wanted);
  return Object.fromEntries(Object.entries(filters).filter(([key]) => !people.includes(key)));
}

export function changeFrequency(form: ReportForm, frequency: number): ReportForm {
  const periodWaitToSend = frequency === Periodic ? DEFAULT_WAIT : null;
  return { ...form, frequency, periodWaitToSend, bellSchedules: [] };
}

export function changeType(form: ReportForm, reportType: ScheduledReportType): ReportForm {
  const changed: ReportForm = {
    ...form,
    reportType,
    filters: { ...REPORT_TYPES[reportType].initial, ...keptFilters(form, reportType) },
    behaviorCode: '',
    sisTemplate: '',
  };
  const isPossible = form.frequency !== Periodic || isTardyReport(reportType);
  return isPossible ? changed : changeFrequency(changed, Weekly);
}

/** Clears the fields that only the previous delivery method needs. */
export function changeDelivery(
  form: ReportForm,
  deliveryType: readonly DeliveryType[],
): ReportForm {
  return {
    ...form,
    deliveryType,
    ...(!deliveryType.includes(DeliveryType.EMAIL) && { email: [] }),
    ...(!deliveryType.includes(DeliveryType.SFTP) && {
      sftpHost: '',
      sftpUserName: '',
      sftpPassword: '',
    }),
  };
}

/** The errors for which the form has its own messages. */
export const ReportFormError = { EMAILS: 'invalidEmails', FILTERS: 'noFilter' } as const;

/**
 * The conditions under which a field is required. The name and the filters are checked separately.
 */
const NEEDED: Partial<Record<keyof ReportForm, (form: ReportForm) => boolean>> = {
  time: ({ frequency }) => frequency !== Periodic,
  periodWaitToSend: ({ frequency }) => frequency === Periodic,
  bellSchedules: ({ frequency }) => frequency === Periodic,
  sisTemplate: ({ reportType }) => isTardyReport(reportType),
  deliveryType: () => true,
  email: ({ deliveryType }) => deliveryType.includes(DeliveryType.EMAIL),
  sftpHost: ({ deliveryType }) => deliveryType.includes(DeliveryType.SFTP),
  sftpUserName: ({ deliveryType }) => deliveryType.includes(DeliveryType.SFTP),
};

const isFilled = (value: unknown) =>
  Array.isArray(value) ? value.length > 0 : value !== '' && value != null;

/** `hasPassword` returns whether the backend has a password, so that the field may stay empty. */
export const reportSchema = (hasPassword: () => boolean) =>
  schema<ReportForm>(path => {
    const rules = {
      ...NEEDED,
      sftpPassword: (form: ReportForm) => NEEDED.sftpHost!(form) && !hasPassword(),
    };
    for (const [key, isNeeded] of Object.entries(rules)) {
      validate(path[key as keyof typeof rules] as SchemaPath<unknown>, ({ value, valueOf }) =>
        isNeeded(valueOf(path)) && !isFilled(value()) ? { kind: 'required' } : undefined,
      );
    }
    requiredText(path.name);
    validate(path.filters, ({ value, valueOf }) =>
      Object.keys(offeredFilter(valueOf(path.reportType), value())).length
        ? undefined
        : { kind: ReportFormError.FILTERS },
    );
    validate(path.email, ({ value }) =>
      value().every(isEmail) ? undefined : { kind: ReportFormError.EMAILS },
    );
    min(path.periodWaitToSend, 0, { message: Messages.ERROR_INVALID_MINUTE_VALUE });
  });

export function toReportForm(report: ScheduledReportRecord): ReportForm {
  const { day, deliveryType, filters, periodWaitToSend, reportType, sisTemplate, ...texts } =
    report;
  return {
    ...toFormValue(NEW_REPORT, { ...texts, day, periodWaitToSend, sisTemplate }),
    time: report.time || NEW_REPORT.time,
    reportType: toEnumValue(ScheduledReportType, reportType),
    filters: { ...filters, ...readStatuses(filters) },
    deliveryType: Object.values(DeliveryType).filter(method => deliveryType.includes(method)),
  };
}

/** Older flex time filters contain a single status in a separate field. */
function readStatuses({ checkinStatus, checkinStatuses }: FlexFilterState) {
  return checkinStatus && !checkinStatuses?.length ? { checkinStatuses: [checkinStatus] } : {};
}

/**
 * Converts the form to a record. It contains only the filters that the type offers, and the day
 * only for a weekly report.
 */
export const fromReportForm = ({ periodWaitToSend, sisTemplate, ...form }: ReportForm) => ({
  ...form,
  name: form.name.trim(),
  filters: offeredFilter(form.reportType, form.filters),
  time: form.frequency === Periodic ? '' : form.time,
  day: form.frequency === Weekly ? form.day : undefined,
  periodWaitToSend: periodWaitToSend ?? undefined,
  sisTemplate: sisTemplate || undefined,
});
