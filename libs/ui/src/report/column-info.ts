import type { TemplateRef } from '@angular/core';

/** A column of a report table. `T` is the row. */
export interface ColumnInfo<T> {
  /**
   * Identifies the column in the user's settings and in the sort order. Without an accessor, it is
   * also the field to show.
   */
  readonly key: string;
  readonly header: string;
  /** Explains the column, beside its header. */
  readonly headerTooltip?: string;
  readonly type?: 'text' | 'number' | 'date' | 'time' | 'tag' | 'role';
  /** Columns with "flex" grow with the table. */
  readonly width?: 'small' | 'medium' | 'large' | 'flex-small' | 'flex-medium' | 'flex-large';
  /** In pixels. */
  readonly customWidth?: number;
  /** A column with "low" is hidden if the table would otherwise have to scroll sideways. */
  readonly priority?: 'low';
  /** Whether the server can sort by the column. */
  readonly sort?: boolean;
  /** Shows the whole text as a tooltip if the cell cuts it. */
  readonly tooltip?: boolean;
  /**
   * Marks the column that names the row. It is emphasized, and stands at the top of the card on
   * phones.
   */
  readonly isTitle?: boolean;
  /** On phones, the column stands below the title. By default, the first two columns do. */
  readonly isSummary?: boolean;
  readonly accessorFn?: (row: T) => CellValue;
  readonly colorFn?: (row: T) => string | undefined;
  /** Makes the cell a link. If it returns undefined, the link is disabled. */
  readonly linkableFn?: (row: T) => ReportLink | undefined;
  /**
   * Returns a picture for the start of the cell: a portrait if the column names the row, otherwise
   * a badge.
   */
  readonly pictureFn?: (row: T) => string | undefined;
  /** Returns an icon for the start of the cell, such as that of a pass type. */
  readonly iconFn?: (row: T) => ReportIcon | undefined;
  /**
   * Returns the badge of a role column. Defaults to the `badgeIconUrl` of the row or of its
   * `issuedTo`.
   */
  readonly badgeFn?: (row: T) => string | undefined;
  /** Renders the cell, for example with a control. Its context is the row. */
  readonly template?: TemplateRef<unknown>;
  /** Shown if the cell has no value. */
  readonly defaultValue?: string;
}

export interface ReportIcon {
  readonly name: string;
  readonly color: string;
}

export type CellValue = string | number | Date | null | undefined;

/** A page of the application or any URL. */
export type ReportLink =
  { readonly route: readonly unknown[] } | { readonly href: string; readonly target?: string };
