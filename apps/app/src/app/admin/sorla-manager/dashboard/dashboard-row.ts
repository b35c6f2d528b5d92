/*
 * Turns a row from the backend into the one that the columns and filters read. Status and type
 * become names, wrapped values are unwrapped and missing counts are derived.
 */
import { fromDate } from '#domain/date/proto-date-converters.ts';
import { SORLA_STATUS_NUMBERS, SORLA_TYPE_NUMBERS } from '#domain/sorla-directory/sorla-numbers.ts';
import type { SorlaHealthScore } from '#generated/sorla';
import type { SorlaDashboardRow } from '#generated/sorla_report';

export type DashboardRow = ReturnType<typeof toDashboardRow>;

/** Adds the figures that are calculated from a row's counts. */
export function toDashboardRow(row: SorlaDashboardRow) {
  // With 30 people, 20 of them registered, and 15 registered and 5 unregistered students, this
  // gives 20 students, 10 staff and 5 registered staff.
  const totalStudents = row.registeredStudents + row.unregisteredStudents;
  const totalStaff = row.totalCount - totalStudents;
  const registeredStaff = row.registeredCount - row.registeredStudents;
  const stats: Record<string, number | SorlaHealthScore | undefined> = {};
  for (const { key, value } of row.healthScoreStatsEntries) stats[key] = value.value;
  // The spread comes first, so that the converted fields replace the raw ones of the same name.
  return {
    ...row,
    status: SORLA_STATUS_NUMBERS.nameOf(row.status),
    type: SORLA_TYPE_NUMBERS.nameOf(row.type),
    createdAt: row.createdAt && fromDate(row.createdAt),
    smsRemaining: row.smsRemaining?.value,
    totalStudents,
    totalStaff,
    registeredStaff,
    unregisteredStaff: totalStaff - registeredStaff,
    unregistered: row.totalCount - row.registeredCount,
    sorlaHealthCheckStats: stats,
  };
}
