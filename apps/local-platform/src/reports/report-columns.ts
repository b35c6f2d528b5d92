import { format } from 'date-fns/format';
import { ReportColumn } from '#domain/report/report-column.ts';
import { roleFromType } from '#domain/role-catalogue/role-from-type.ts';
import { displayNameOf } from '../people/person-view.ts';
import type { Person } from '../school.ts';

type CellValue = string | number | Date | undefined;

export interface ReportColumnSpec<Row> {
  /** The key that the client uses for the column when it requests an order. */
  readonly key: string;
  readonly header: string;
  readonly value: (row: Row) => CellValue;
}

/** The name, ID, role and grade of the person in a row. */
export function personColumns<Row>(personOf: (row: Row) => Person): ReportColumnSpec<Row>[] {
  return [
    { key: ReportColumn.NAME, header: 'Name', value: row => displayNameOf(personOf(row)) },
    { key: ReportColumn.STUDENT_ID, header: 'ID', value: row => personOf(row).studentId },
    { key: ReportColumn.ROLE, header: 'Role', value: row => roleFromType(personOf(row).role).name },
    { key: ReportColumn.GRADE, header: 'Grade', value: row => personOf(row).grade },
  ];
}

const collator = new Intl.Collator('en', { numeric: true });

/**
 * Rows with equal values keep their order, so that pages don't overlap. Empty values come first.
 */
export function sortRows<Row>(
  rows: readonly Row[],
  { value }: ReportColumnSpec<Row>,
  direction: string,
): Row[] {
  const values = rows.map(value);
  // Comparing texts is slow, and a long report contains few different ones, so sort each of them
  // only once.
  const texts = [...new Set(values.filter(one => typeof one === 'string'))].sort(collator.compare);
  const rankOfText = new Map(texts.map((text, rank) => [text, rank]));
  const ranks = values.map(one =>
    typeof one === 'string' ? rankOfText.get(one)! : (one?.valueOf() ?? Number.MIN_SAFE_INTEGER),
  );
  const sign = direction === 'desc' ? -1 : 1;
  const order = [...rows.keys()].sort((a, b) => sign * (ranks[a]! - ranks[b]!));
  return order.map(index => rows[index]!);
}

/** Returns the header and a line for each row. */
export function toTable<Row>(
  rows: readonly Row[],
  columns: readonly ReportColumnSpec<Row>[],
): (string | number)[][] {
  const toCell = (value: CellValue = '') =>
    value instanceof Date ? format(value, 'yyyy-MM-dd HH:mm:ss') : value;
  return [
    columns.map(({ header }) => header),
    ...rows.map(row => columns.map(({ value }) => toCell(value(row)))),
  ];
}
