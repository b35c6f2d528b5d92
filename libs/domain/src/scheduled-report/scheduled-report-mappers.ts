import type { MessageInitShape } from '@bufbuild/protobuf';
import type {
  ScheduledReport,
  ScheduledReportMinimal,
  ScheduledReportSchema,
} from '#generated/scheduled_report';
import { fromDateTime, toDateTime } from '../date/proto-date-converters.ts';
import type {
  CheckInFilterState,
  FlexFilterState,
  HallPassFilterState,
  PbisFilterState,
  PointsFilterState,
} from '../report/report-filters.ts';
import { ReportCategory, reportTypeToCategory } from '../report/report-category.ts';
import { ReportType } from '../report/report-type.ts';
import {
  fromCheckInReportFiltersProto,
  fromFlexReportFiltersProto,
  fromHallPassReportFiltersProto,
  fromPbisReportFiltersProto,
  fromPointsReportFiltersProto,
  toCheckInReportFiltersProto,
  toFlexReportFiltersProto,
  toHallPassReportFiltersProto,
  toPbisReportFiltersProto,
  toPointsReportFiltersProto,
} from '../report/report-filter-mappers.ts';
import { Weekday } from '../schedule/weekday.ts';
import { toEnumValue } from '../type/enum-value.ts';
import { ScheduledReportFrequency } from './scheduled-report-frequency.ts';
import { SisTemplate } from './scheduled-report-options.ts';

type ReportMessage = Exclude<MessageInitShape<typeof ScheduledReportSchema>, ScheduledReport>;
type FilterInit = NonNullable<ReportMessage['filters']>;
type FilterMessage = ScheduledReport['filters'];

/** The filter of any family, under the keys that its report page uses. */
type ReportFilterState =
  HallPassFilterState | CheckInFilterState | PbisFilterState | PointsFilterState | FlexFilterState;

/** An entry of the list of scheduled reports. */
export interface ScheduledReportSummary {
  readonly id: number;
  readonly name: string;
  readonly reportType: ReportType;
  readonly frequency: number;
  /** "HH:mm", or empty for a report per period. */
  readonly time: string;
  readonly deliveryType: readonly string[];
  readonly day?: Weekday | undefined;
  readonly active: boolean;
  readonly createdBy: string;
  readonly createdById: number;
  readonly createdAt?: Date | undefined;
}

export interface ScheduledReportRecord<Filters = ReportFilterState> extends ScheduledReportSummary {
  readonly filters: Filters;
  readonly email: readonly string[];
  readonly sftpHost: string;
  readonly sftpUserName: string;
  /** Only sent, never received. The backend keeps the stored password when this one is empty. */
  readonly sftpPassword?: string;
  /** Minutes after the start of the period. */
  readonly periodWaitToSend?: number | undefined;
  /** The IDs of the schedules whose periods count. */
  readonly bellSchedules: readonly number[];
  readonly sisTemplate?: SisTemplate | undefined;
  readonly behaviorCode: string;
}

/** A record to store. The backend fills in its ID and who created it. */
type NewReport<Filters> = Omit<
  ScheduledReportRecord<Filters>,
  'id' | 'createdBy' | 'createdById' | 'createdAt'
> &
  Partial<ScheduledReportRecord<Filters>>;

function writeBase<Filters>({ filters, createdAt, ...report }: NewReport<Filters>) {
  return {
    ...report,
    day: report.day ?? '',
    sisTemplate: report.sisTemplate ?? '',
    periodWaitToSend: report.periodWaitToSend ?? 0,
    deliveryType: [...report.deliveryType],
    email: [...report.email],
    bellSchedules: [...report.bellSchedules],
    ...(createdAt && { createdAt: toDateTime(createdAt) }),
  };
}

const INVALID_TYPE = 'Invalid report type for scheduled reports';

/** The fields of the message that hold the filters of one family each. */
const FAMILIES = {
  hallPassFilters: {
    category: ReportCategory.HALL_PASS,
    write: toHallPassReportFiltersProto,
    read: fromHallPassReportFiltersProto,
  },
  checkInFilters: {
    category: ReportCategory.CHECK_IN,
    write: toCheckInReportFiltersProto,
    read: fromCheckInReportFiltersProto,
  },
  pbisFilters: {
    category: ReportCategory.PBIS,
    write: toPbisReportFiltersProto,
    read: fromPbisReportFiltersProto,
  },
  pointsFilters: {
    category: ReportCategory.POINTS,
    write: toPointsReportFiltersProto,
    read: fromPointsReportFiltersProto,
  },
  flexFilters: {
    category: ReportCategory.FLEX,
    write: toFlexReportFiltersProto,
    read: fromFlexReportFiltersProto,
  },
} as const;
type FiltersField = keyof typeof FAMILIES;

/** The field that holds the filters of this type. Event reports have none: they could not be read again. */
export function filtersFieldOf(type: string): FiltersField {
  const category = reportTypeToCategory(type);
  const fields = Object.keys(FAMILIES) as FiltersField[];
  const field = fields.find(one => FAMILIES[one].category === category);
  if (!field) throw new Error(INVALID_TYPE);
  return field;
}

export function toScheduledReportProto(report: NewReport<ReportFilterState>): ReportMessage {
  const field = filtersFieldOf(report.reportType);
  // TypeScript can't relate the field to the type of its value here.
  const filters = { case: field, value: FAMILIES[field].write(report.filters) } as FilterInit;
  return { ...writeBase(report), filters };
}

/** Converts a report whose filters are already a message. */
export function toScheduledReportProtoWithFilterMessage(
  report: NewReport<FilterMessage>,
): ReportMessage {
  if (report.filters.case !== filtersFieldOf(report.reportType)) {
    throw new Error('Invalid filter case');
  }
  return { ...writeBase(report), filters: report.filters };
}

export function fromScheduledReportSummaryProto(
  message: ScheduledReport | ScheduledReportMinimal,
): ScheduledReportSummary {
  const reportType = toEnumValue(ReportType, message.reportType);
  if (reportType === ReportType.EVENT_PEOPLE) throw new Error(INVALID_TYPE);
  const { id, name, frequency, time, deliveryType, active, createdBy, createdById } = message;
  return {
    id,
    name,
    reportType,
    frequency,
    time,
    deliveryType,
    active,
    createdBy,
    createdById,
    day: message.day ? toEnumValue(Weekday, message.day) : undefined,
    createdAt: message.createdAt && fromDateTime(message.createdAt),
  };
}

/** Without `mapFilters` the record's filters stay empty, for callers who need only the message. */
export function fromScheduledReportProto(
  message: ScheduledReport,
  mapFilters = true,
): { report: ScheduledReportRecord; filterMessage: FilterMessage } {
  const { filters, email, sftpHost, sftpUserName, bellSchedules, behaviorCode } = message;
  if (!filters.case) throw new Error('Invalid filter case');
  const isPeriodic = message.frequency === ScheduledReportFrequency.Periodic;
  return {
    report: {
      ...fromScheduledReportSummaryProto(message),
      email,
      sftpHost,
      sftpUserName,
      bellSchedules,
      behaviorCode,
      filters: mapFilters ? FAMILIES[filters.case].read(filters.value as never) : {},
      periodWaitToSend: isPeriodic ? message.periodWaitToSend : undefined,
      sisTemplate: message.sisTemplate ? toEnumValue(SisTemplate, message.sisTemplate) : undefined,
    },
    filterMessage: filters,
  };
}
