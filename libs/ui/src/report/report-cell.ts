import type { TemplateRef } from '@angular/core';
import type { SlTagColor } from '../tag/sl-tag-component.ts';
import { formatCount } from '../text/format-count.ts';
import type { CellValue, ColumnInfo, ReportIcon, ReportLink } from './column-info.ts';
import { statusTagColor } from './status-tag-color.ts';

/** The content of a cell, computed once for each row. */
export interface ReportCell {
  readonly key: string;
  readonly header: string;
  readonly kind: 'text' | 'tag' | 'role' | 'link';
  readonly classes: string;
  /** Whether the cell names its row. */
  readonly isTitle: boolean;
  readonly text: string;
  /** The whole text, for a cell that may cut it. */
  readonly hint: string | null;
  readonly color: string | undefined;
  readonly tagColor: SlTagColor;
  readonly link: ReportLink | undefined;
  /** The badge of a role, which follows the name on a person's card. */
  readonly badge: string | undefined;
  readonly picture: string | undefined;
  /** The picture is that of the person who names the row, whose initials stand in for it. */
  readonly isPortrait: boolean;
  readonly icon: ReportIcon | undefined;
  readonly template: TemplateRef<unknown> | undefined;
}

interface BadgeHolder {
  readonly role?: string;
  readonly badgeIconUrl?: string;
}

const EMPTY = '—';

// Created once, because thousands of cells use them.
const DATE = new Intl.DateTimeFormat('en-US', { month: 'short', day: 'numeric', year: 'numeric' });
const TIME = new Intl.DateTimeFormat('en-US', { hour: 'numeric', minute: '2-digit' });

/** Returns the cells of a row. On phones, two of them stand below the title. */
export function toReportCells<T>(row: T, columns: readonly ColumnInfo<T>[]): ReportCell[] {
  const cells = columns.map(column => toReportCell(row, column));
  const plain = cells.filter(({ classes }) =>
    /^is-(text|number|date|time)( is-word)?$/.test(classes),
  );
  const chosen = columns.flatMap(({ isSummary }, index) => (isSummary ? cells[index]! : []));
  const summary = chosen.length ? chosen : plain.slice(0, 2);
  return cells.map(cell =>
    summary.includes(cell) ? { ...cell, classes: `${cell.classes} is-summary` } : cell,
  );
}

function toReportCell<T>(row: T, column: ColumnInfo<T>): ReportCell {
  const { key, header, type = 'text' } = column;
  const text = reportTableCellContent(row, column);
  const picture = column.pictureFn?.(row);
  const isTitle = !!column.isTitle;
  const isPortrait = isTitle && picture !== undefined;
  const icon = column.iconFn?.(row);
  return {
    key,
    header,
    kind: kindOf(column, text),
    classes: [
      `is-${type}`,
      isTitle && 'is-title',
      (isPortrait || picture || icon) && 'has-picture',
      text === EMPTY && !column.template && 'is-empty',
      text.length > 12 && !/[ @]/.test(text) && 'is-word',
    ]
      .filter(Boolean)
      .join(' '),
    isTitle,
    text,
    hint: column.tooltip ? text : null,
    color: column.colorFn?.(row),
    tagColor: type === 'tag' ? statusTagColor(text) : 'grey',
    link: column.linkableFn?.(row),
    badge: type === 'role' ? (column.badgeFn?.(row) ?? badgeHolder(row).badgeIconUrl) : undefined,
    picture,
    isPortrait,
    icon,
    template: column.template,
  };
}

/** A missing value, 0 and an empty text all appear as the column's default value or a dash. */
function reportTableCellContent<T>(row: T, column: ColumnInfo<T>): string {
  const { accessorFn, key, type, defaultValue } = column;
  const field = type === 'role' ? badgeHolder(row).role : (row as Record<string, CellValue>)[key];
  const value = accessorFn ? accessorFn(row) : field;
  if (!value) return defaultValue || EMPTY;
  if (value instanceof Date) {
    return type === 'time' ? TIME.format(value).toLowerCase() : DATE.format(value);
  }
  return type === 'number' && typeof value === 'number' ? formatCount(value) : String(value);
}

function kindOf<T>({ type, linkableFn }: ColumnInfo<T>, text: string): ReportCell['kind'] {
  if (linkableFn) return 'link';
  return text !== EMPTY && (type === 'tag' || type === 'role') ? type : 'text';
}

/** The role belongs to the row itself or to the person in the row. */
function badgeHolder(row: unknown): BadgeHolder {
  const { role, issuedTo = {} } = row as BadgeHolder & { issuedTo?: BadgeHolder };
  return role ? (row as BadgeHolder) : issuedTo;
}
