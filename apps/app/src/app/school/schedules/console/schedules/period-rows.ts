import { compareTexts } from '#ui/sort/compare-texts.ts';
import type { TimeRange } from '#ui/time-range/end-after-start.ts';
import { BsSchedulesMessages } from './bs-schedules-messages.ts';

export interface PeriodRow extends TimeRange {
  /** 0 until the period is stored. */
  id: number;
  shortCode: string;
  periodName: string;
}

const FIRST_BELL = '07:30';
const BREAK_MINUTES = 10;
const PERIOD_MINUTES = 50;

/** Returns the initial rows of the editor, sorted by time. There is always at least one. */
export function toPeriodRows(periods: readonly PeriodRow[]): PeriodRow[] {
  if (!periods.length) return [nextPeriodRow([])];
  return periods
    .map(({ id, shortCode, periodName, startTime, endTime }) => ({
      id,
      shortCode,
      periodName,
      startTime,
      endTime,
    }))
    .sort((a, b) => compareTexts(a.startTime, b.startTime));
}

/** Returns a new row that starts after a break following the last one. */
export function nextPeriodRow(rows: readonly TimeRange[]): PeriodRow {
  const lastEnd = rows.at(-1)?.endTime;
  const startTime = lastEnd ? addMinutes(lastEnd, BREAK_MINUTES) : FIRST_BELL;
  return {
    id: 0,
    shortCode: '',
    periodName: BsSchedulesMessages.PERIOD(rows.length + 1),
    startTime,
    endTime: addMinutes(startTime, PERIOD_MINUTES),
  };
}

/**
 * Returns for each row whether it overlaps another. A row may start in the minute in which another
 * ends.
 */
export function findOverlaps(rows: readonly TimeRange[]): boolean[] {
  const complete = rows.filter(({ startTime, endTime }) => startTime && startTime < endTime);
  return rows.map(
    row =>
      complete.includes(row) &&
      complete.some(
        other => other !== row && row.startTime < other.endTime && other.startTime < row.endTime,
      ),
  );
}

/** Continues after midnight. Uses UTC, which has no clock changes. */
function addMinutes(time: string, added: number): string {
  const [hours = 0, minutes = 0] = time.split(':').map(Number);
  return new Date(Date.UTC(2000, 0, 1, hours, minutes + added)).toISOString().slice(11, 16);
}
