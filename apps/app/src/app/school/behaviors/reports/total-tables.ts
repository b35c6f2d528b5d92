import { inject } from '@angular/core';
import { Router } from '@angular/router';
import { subYears } from 'date-fns';
import { BehaviorReportColumn as Key } from '#domain/behavior/behavior-report-column.ts';
import { behaviorCategoryName } from '#domain/behavior/behavior-category.ts';
import { ReportColumn } from '#domain/report/report-column.ts';
import { ReportType } from '#domain/report/report-type.ts';
import { dateRangeToQueryParams } from '#domain/report/report-date-range.ts';
import type {
  ConsequencePerson,
  ConsequenceSummary,
  PbisAutomationStats,
  PbisPerson,
  PbisSummary,
} from '#generated/stats_report';
import type { ColumnInfo } from '#ui/report/column-info.ts';
import { type RowAction, viewHistory, viewSummary } from '#ui/report/row-actions.ts';
import { createReportTable } from '#ui/report/create-report-table.ts';
import {
  compactPersonColumns,
  countColumn,
  personColumns,
} from '#app/shared/reports/report-columns.ts';
import { reportTable } from '#app/shared/reports/report-table.ts';
import { bmReportUrl } from '../bm-route-names.ts';
import { BmReportHeaders as Header, BmReportsMessages } from './bm-reports-messages.ts';
import { BmReportsService } from './bm-reports-service.ts';

const { PBIS_SUMMARY, PBIS_HISTORY, PBIS_CONS_HISTORY } = ReportType;
const TOP_ROWS = 5;

type LinkFilter = 'issuedTo' | 'issuedBy' | 'types' | 'consTypes';

const injectReports = () => inject(BmReportsService).reports;
const link = (filter: LinkFilter, type: ReportType) => ({ filter, url: bmReportUrl(type) });

const behaviorLinks = <Row>(filter: LinkFilter): RowAction<Row>[] => [
  viewSummary(injectReports(), link(filter, PBIS_SUMMARY)),
  viewHistory(injectReports(), link(filter, PBIS_HISTORY)),
];

const studentLinks = <Row>(): RowAction<Row>[] => [
  viewSummary(injectReports(), link('issuedTo', PBIS_SUMMARY)),
  viewHistory(injectReports(), link('issuedTo', PBIS_HISTORY), [
    { ...link('issuedTo', PBIS_HISTORY), label: BmReportsMessages.BEHAVIOR_HISTORY },
    { ...link('issuedTo', PBIS_CONS_HISTORY), label: BmReportsMessages.CONSEQUENCE_HISTORY },
  ]),
];

type Counts = Record<'all' | 'active' | 'overdue' | 'complete', number | undefined>;

const consequenceColumns = <Row>(countsOf: (row: Row) => Counts): ColumnInfo<Row>[] =>
  [
    countColumn<Row>(Key.CONSEQUENCES, Header.CONSEQUENCES, row => countsOf(row).all),
    countColumn<Row>(Key.ACTIVE, Header.ACTIVE, row => countsOf(row).active),
    countColumn<Row>(Key.OVERDUE, Header.OVERDUE, row => countsOf(row).overdue),
    {
      ...countColumn<Row>(Key.COMPLETE, Header.COMPLETE, row => countsOf(row).complete),
      priority: 'low' as const,
    },
  ].map(column => ({ ...column, customWidth: column.header.length > 9 ? 124 : 96 }));

const typeColumns = (header: string): ColumnInfo<PbisSummary | ConsequenceSummary>[] => [
  { key: ReportColumn.TYPE, header, sort: true, isTitle: true, accessorFn: row => row.typeName },
  {
    key: Key.CATEGORY,
    header: Header.CATEGORY,
    width: 'medium',
    sort: true,
    accessorFn: row => behaviorCategoryName(row.typeCategory),
  },
];

const person = personColumns<PbisPerson | ConsequencePerson>(({ info }) => info);
const PERSON = compactPersonColumns<PbisPerson | ConsequencePerson>(({ info }) => info);
const BEHAVIOR_TOTALS = [
  countColumn<PbisPerson>(Key.PRAISE, Header.PRAISE, ({ stats }) => stats?.totalPraise),
  countColumn<PbisPerson>(Key.GUIDANCE, Header.GUIDANCE, ({ stats }) => stats?.totalGuidance),
].map(column => ({ ...column, isSummary: true }));
const PERSON_TOTALS: ColumnInfo<PbisPerson>[] = [
  ...BEHAVIOR_TOTALS,
  countColumn(Key.POINTS, Header.POINTS, ({ stats }) => stats?.totalPoints),
  ...consequenceColumns<PbisPerson>(({ stats }) => ({
    all: stats?.totalConsequence,
    active: stats?.totalActiveConsequence,
    overdue: stats?.totalOverdueConsequence,
    complete: stats?.totalCompleteConsequence,
  })),
  {
    ...countColumn(
      Key.ESCALATED,
      Header.ESCALATED,
      ({ stats }) => stats?.totalEscalatedConsequence,
    ),
    priority: 'low',
  },
];
const TOP_PEOPLE: ColumnInfo<PbisPerson>[] = [
  { ...person.name, width: 'flex-small' },
  person.role,
  ...BEHAVIOR_TOTALS,
];

const TYPE_TOTAL = countColumn<PbisSummary>(Key.TOTAL, Header.TOTAL, row => row.total);
const typeLinks = () => behaviorLinks<PbisSummary>('types');

// `isTop` creates the short version for the summary, whose columns can't be changed.

export const studentsTable = (isTop = false) =>
  reportTable(injectReports(), {
    ...(isTop ? { limit: TOP_ROWS } : { name: 'BmReportsStudentsService' }),
    type: ReportType.PBIS_STUDENT,
    rowCase: 'pbisPerson',
    idOf: ({ info }) => info?.personHash,
    columns: () => (isTop ? TOP_PEOPLE : [...PERSON, ...PERSON_TOTALS]),
    rowActions: studentLinks<PbisPerson>,
  });

export const staffTable = (isTop = false) =>
  reportTable(injectReports(), {
    ...(isTop ? { limit: TOP_ROWS } : { name: 'BmReportsStaffService' }),
    type: ReportType.PBIS_STAFF,
    rowCase: 'pbisPerson',
    idOf: ({ info }) => info?.personHash,
    columns: () => (isTop ? TOP_PEOPLE : [person.name, person.role, ...PERSON_TOTALS]),
    rowActions: () => behaviorLinks<PbisPerson>('issuedBy'),
  });

export const typesTable = () =>
  reportTable(injectReports(), {
    name: 'BmReportsTypesService',
    type: ReportType.PBIS_TYPES,
    rowCase: 'pbisSummary',
    idOf: ({ typeId }) => typeId,
    columns: () => [...typeColumns(Header.BEHAVIOR), TYPE_TOTAL],
    rowActions: typeLinks,
  });

/** Creates the summary's table for the types of one category. */
export function categoryTable(category: number) {
  const reports = injectReports();
  return createReportTable<PbisSummary>({
    filter: reports.filter,
    async fetch() {
      const { items } = await reports.getReport(ReportType.PBIS_TYPES, 'pbisSummary');
      return { items: items.filter(({ typeCategory }) => typeCategory === category) };
    },
    idOf: ({ typeId }) => typeId,
    columns: () => [typeColumns(Header.BEHAVIOR)[0]!, TYPE_TOTAL],
    rowActions: typeLinks,
  });
}

export const consequenceTypesTable = () =>
  reportTable(injectReports(), {
    name: 'BmReportsConsTypesService',
    type: ReportType.PBIS_CONS_TYPES,
    rowCase: 'consequenceSummary',
    idOf: ({ typeId }) => typeId,
    columns: () => [
      ...typeColumns(Header.CONSEQUENCE),
      ...consequenceColumns<ConsequenceSummary>(row => ({
        all: row.total,
        active: row.totalActive,
        overdue: row.totalOverdue,
        complete: row.totalComplete,
      })),
    ],
    rowActions: (): RowAction<ConsequenceSummary>[] => [
      viewHistory(injectReports(), link('consTypes', PBIS_CONS_HISTORY)),
    ],
  });

export const overdueTable = () =>
  reportTable(injectReports(), {
    type: ReportType.PBIS_CONS_OVERDUE,
    rowCase: 'consequencePerson',
    idOf: ({ info }) => info?.personHash,
    columns: () => [
      ...PERSON,
      ...consequenceColumns<ConsequencePerson>(({ stats }) => ({
        all: stats?.totalConsequence,
        active: stats?.totalOutstandingConsequence,
        overdue: stats?.totalOverdueConsequence,
        complete: stats?.totalServedConsequence,
      })).map(column => ({ ...column, isSummary: column.key === Key.OVERDUE })),
    ],
    rowActions(): RowAction<ConsequencePerson>[] {
      const router = inject(Router);
      // This report has no dates of its own. The default week of the other report would hide most
      // of the counted records.
      const queryParams = dateRangeToQueryParams({ startDate: subYears(new Date(), 1) });
      const navigate = () => router.navigate([bmReportUrl(PBIS_CONS_HISTORY)], { queryParams });
      return [viewHistory(injectReports(), { filter: 'issuedTo', navigate })];
    },
  });

export const counterTable = () =>
  reportTable(injectReports(), {
    name: 'BmReportsAutoCounterService',
    type: ReportType.PBIS_AUTOMATION_COUNT,
    rowCase: 'pbisAutomationStats',
    idOf: ({ automationGroupId, person }) => person && `${automationGroupId} ${person.personHash}`,
    columns: () => [
      ...compactPersonColumns<PbisAutomationStats>(row => row.person),
      ...[
        { key: Key.AUTOMATION_GROUP, header: Header.AUTOMATION_GROUP, sort: true, tooltip: true },
        countColumn<PbisAutomationStats>(Key.COUNTER, Header.COUNTER, row => row.counter),
      ].map(column => ({ ...column, isSummary: true })),
      ...consequenceColumns<PbisAutomationStats>(row => ({
        all: row.consequence,
        active: row.incomplete,
        overdue: row.overdue,
        complete: row.complete,
      })),
    ],
    rowActions: studentLinks<PbisAutomationStats>,
  });
