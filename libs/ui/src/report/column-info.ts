import type { TemplateRef } from '@angular/core';

/** A column of a report table. `T` is the row. */
export interface ColumnInfo<T> {
  /** Names the column in the user's choices and the sort order; without accessor, the field shown. */
  readonly key: string;
  readonly header: string;
  /** Explains the column, beside its header. */
  readonly headerTooltip?: string;
  readonly type?: 'text' | 'number' | 'date' | 'time' | 'tag' | 'role';
  /** With "flex" the column grows with the table. */
  readonly width?: 'small' | 'medium' | 'large' | 'flex-small' | 'flex-medium' | 'flex-large';
  /** In pixels. */
  readonly customWidth?: number;
  /** With "low" the column is left out when the table would otherwise have to scroll sideways. */
  readonly priority?: 'low';
  /** The server can sort by the column. */
  readonly sort?: boolean;
  /** The whole text shows as a hint, where the cell has room for a part. */
  readonly tooltip?: boolean;
  /** Names the row: shown strongly, and at the top of its card on phones. */
  readonly isTitle?: boolean;
  /** On phones the column stands below the names; else the first two do. */
  readonly isSummary?: boolean;
  readonly accessorFn?: (row: T) => CellValue;
  readonly colorFn?: (row: T) => string | undefined;
  /** The cell is a link; without an answer it is a disabled one. */
  readonly linkableFn?: (row: T) => ReportLink | undefined;
  /** A picture before the text: the portrait of who names the row, else a badge. */
  readonly pictureFn?: (row: T) => string | undefined;
  /** An icon before the text, such as that of a pass type. */
  readonly iconFn?: (row: T) => ReportIcon | undefined;
  /** The badge of a role column. Defaults to the `badgeIconUrl` of the row or its `issuedTo`. */
  readonly badgeFn?: (row: T) => string | undefined;
  /** Draws the cell, for one that holds a control. It is given the row. */
  readonly template?: TemplateRef<unknown>;
  /** Shown in place of nothing. */
  readonly defaultValue?: string;
}

export interface ReportIcon {
  readonly name: string;
  readonly color: string;
}

export type CellValue = string | number | Date | null | undefined;

/** A page of the app, or any address. */
export type ReportLink =
  { readonly route: readonly unknown[] } | { readonly href: string; readonly target?: string };
