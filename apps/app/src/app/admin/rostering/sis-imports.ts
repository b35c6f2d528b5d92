/*
 * Turns the log of a sync into a table row with one detail per kind of record, and defines the
 * columns for both. The list of kinds drives all of it: toSisImport uses it to read the log and to
 * name the totals, and SisImportColumns uses it to add a column for each of these totals. A new
 * kind therefore needs just one more entry there, provided that the log has matching fields.
 */
import { fromDateTime } from '#domain/date/proto-date-converters.ts';
import type { sisSyncLogTotal, sisUnifiedSyncLog } from '#generated/sis';
import type { ColumnInfo } from '#ui/report/column-info.ts';
import { SisHistoryMessages as texts } from './sis-history-messages.ts';

/** The result of a sync for the records of one kind. */
export interface SisImportDetail {
  readonly title: string;
  /** The number of all received records. */
  readonly total: number;
  readonly created: number;
  readonly updated: number;
  readonly ignored: number;
  readonly restored: number;
  readonly archived: number;
  /**
   * Counted apart: failed records are not part of the total.
   */
  readonly errors: number;
  readonly files: string;
}

export type SisImport = ReturnType<typeof toSisImport>;

/**
 * Each entry holds the key of the total in the row, the title, and the prefix of the log's fields:
 * 'term' leads to termTotals and termFileLink. The literal types let the compiler check these
 * names against the log.
 */
const kinds = [
  ['totalStudents', texts.STUDENTS, 'student'],
  ['totalTeachers', texts.TEACHERS, 'teacher'],
  ['totalStaff', texts.STAFF, 'staff'],
  ['totalTerms', texts.TERMS, 'term'],
  ['totalSections', texts.SECTIONS, 'section'],
] as const;

export function toSisImport(log: sisUnifiedSyncLog, id: number) {
  // A kind without totals in the log gets no detail, which flatMap achieves by flattening the
  // empty array away.
  const details = kinds.flatMap(([, title, kind]) => {
    const totals = log[`${kind}Totals`];
    return totals ? toDetail(title, totals, log[`${kind}FileLink`]) : [];
  });
  const sum = (count: (detail: SisImportDetail) => number) =>
    details.reduce((total, detail) => total + count(detail), 0);
  // Finds the detail by its title, so no two kinds may share one. A kind without a detail counts
  // as 0.
  const totalOf = (wanted: string) => details.find(({ title }) => title === wanted)?.total ?? 0;
  // Without a summary, the date of the row stays undefined.
  const updatedAt = log.summary?.updatedat;
  return {
    id,
    date: updatedAt && fromDateTime(updatedAt),
    totalIncoming: sum(({ total }) => total),
    totalArchived: sum(({ archived }) => archived),
    ...(Object.fromEntries(kinds.map(([key, title]) => [key, totalOf(title)])) as Record<
      (typeof kinds)[number][0],
      number
    >),
    details,
  };
}

function toDetail(title: string, totals: sisSyncLogTotal, files: string): SisImportDetail {
  const { totalCreated: created, totalUpdated: updated, totalIgnored: ignored } = totals;
  const { totalRestored: restored, totalArchived: archived, totalErrors: errors } = totals;
  // Archived records are left out because they were missing from the received data. With 5
  // created, 2 updated, 1 restored, 3 ignored and 4 archived, the total is 11.
  const total = created + updated + restored + ignored;
  return { title, total, created, updated, ignored, restored, archived, errors, files };
}

/** In pixels. It has room for the longest header, so that all counts fit beside each other. */
export const COUNT_WIDTH = 104;

/**
 * The row has no time of its own, so that column reads the date again and differs by its type.
 */
export const SisImportColumns: readonly ColumnInfo<SisImport>[] = [
  { key: 'date', header: 'Date', type: 'date' },
  { key: 'time', header: 'Time', type: 'time', accessorFn: ({ date }) => date },
  { key: 'totalIncoming', header: 'Incoming', type: 'number', customWidth: COUNT_WIDTH },
  { key: 'totalArchived', header: 'Archived', type: 'number', customWidth: COUNT_WIDTH },
  ...kinds.map(([key, header]) => ({
    key,
    header,
    type: 'number' as const,
    customWidth: COUNT_WIDTH,
  })),
];

/**
 * The headers come from the keys, as in 'created' to 'Created', so renaming a field of the detail
 * also changes what the user reads.
 */
export const SisImportDetailColumns: readonly ColumnInfo<SisImportDetail>[] = [
  { key: 'title', header: 'Type', isTitle: true },
  ...['total', 'created', 'updated', 'ignored', 'restored', 'archived', 'errors'].map(key => ({
    key,
    header: key[0]!.toUpperCase() + key.slice(1),
    type: 'number' as const,
    width: 'small' as const,
  })),
];
