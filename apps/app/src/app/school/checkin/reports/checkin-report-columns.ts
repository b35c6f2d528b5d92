import { format } from 'date-fns';
import { personColumns } from '#app/shared/reports/report-columns.ts';
import { CheckinReportColumn as Column } from '#domain/checkin/checkin-rules.ts';
import { fromDateTime } from '#domain/date/proto-date-converters.ts';
import { ReportColumn } from '#domain/report/report-column.ts';
import { ReportDateColumn } from '#domain/report/report-date-column.ts';
import type { EditableCheckin } from '#generated/checkin';
import type { DateTime } from '#generated/common';
import type { ColumnInfo } from '#ui/report/column-info.ts';
import { reasonColor } from '../reason-color.ts';
import { CheckinReportsMessages as Header } from './checkin-reports-messages.ts';

export type CheckinRow = Pick<EditableCheckin, 'checkin' | 'manuallyUpdatedAt'>;
type CheckinColumn = ColumnInfo<CheckinRow>;

const toDate = (time: DateTime | undefined) => time && fromDateTime(time);

/** A column that is hidden first if the table has too little room. */
const detail = (
  key: string,
  header: string,
  accessorFn: NonNullable<CheckinColumn['accessorFn']>,
): CheckinColumn => ({ key, header, accessorFn, sort: true, priority: 'low' });

const person = personColumns<CheckinRow>(({ checkin }) => checkin?.person);

export const ABSENTEE_COLUMNS: readonly CheckinColumn[] = [
  person.name,
  person.studentId,
  person.role,
  person.grade,
  {
    key: Column.REASON,
    header: Header.REASON,
    width: 'flex-medium',
    sort: true,
    isSummary: true,
    accessorFn: ({ checkin }) => checkin?.reasonName,
    iconFn: ({ checkin }) =>
      checkin?.reason && { name: checkin.reason.icon, color: reasonColor(checkin.reason) },
  },
];

// prettier-ignore
export const CHECKIN_COLUMNS: readonly CheckinColumn[] = [
  ...ABSENTEE_COLUMNS,
  {
    key: ReportDateColumn.CHECKIN_DATE,
    header: Header.CHECKED_IN,
    type: 'date',
    customWidth: 184,
    sort: true,
    isSummary: true,
    accessorFn: ({ checkin }) => checkin?.checkinTime && format(fromDateTime(checkin.checkinTime), 'MMM d, y h:mm aaa'),
  },
  detail(ReportColumn.ISSUED_BY, Header.CHECKED_IN_BY, ({ checkin }) => checkin?.checkinby?.displayName),
  { ...detail(Column.CHECKOUT_DATE, Header.CHECKED_OUT, ({ checkin }) => toDate(checkin?.checkoutTime)), type: 'time' },
  { ...detail(ReportColumn.NOTE, Header.NOTE, ({ checkin }) => checkin?.note), tooltip: true },
  { ...detail(ReportDateColumn.MANUALLY_UPDATED_AT, Header.EDITED, row => toDate(row.manuallyUpdatedAt)), type: 'date' },
  detail(Column.CHECKOUT_BY, Header.CHECKED_OUT_BY, ({ checkin }) => checkin?.checkoutBy?.displayName),
  { ...detail(Column.KIOSK, Header.KIOSK, ({ checkin }) => (checkin?.isKiosk ? Header.YES : '')), width: 'small' },
];
