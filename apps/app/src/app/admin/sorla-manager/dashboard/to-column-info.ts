import type { HealthQuality } from '#domain/sorla-directory/health-score.ts';
import type { ColumnInfo } from '#ui/report/column-info.ts';
import type { DashboardColumn } from './dashboard-column.ts';
import type { DashboardRow } from './dashboard-row.ts';
import { SorlaDashboardTableMessages as messages } from './sorla-dashboard-messages.ts';

const QUALITY_COLORS: Record<HealthQuality, string> = {
  good: 'var(--sl-color-success)',
  fair: 'var(--sl-color-warn)',
  poor: 'var(--sl-color-error)',
};

const NUMBER = new Intl.NumberFormat('en-US', { maximumFractionDigits: 2 });

/**
 * Converts a column for the table. Zero and "Off" are muted, and a score has the color of its
 * rating.
 */
export function toColumnInfo(column: DashboardColumn): ColumnInfo<DashboardRow> {
  const { id, label, header = label, format, value, quality } = column;
  return {
    key: id,
    header,
    sort: true,
    type: format === 'tag' ? 'tag' : 'text',
    // Has room for the header and its sort arrow.
    customWidth: column.width ?? Math.max(120, 52 + 7 * header.length),
    accessorFn: row => {
      const cell = value(row);
      if (typeof cell === 'boolean') return cell ? messages.ON : messages.OFF;
      if (typeof cell !== 'number') return cell;
      const text = NUMBER.format(cell) + (format === 'percent' ? '%' : '');
      return [text, quality?.(row)].filter(Boolean).join(' · ');
    },
    colorFn: row => {
      const grade = quality?.(row);
      if (grade) return QUALITY_COLORS[grade as HealthQuality];
      return value(row) ? undefined : 'var(--sl-text-muted)';
    },
  };
}
