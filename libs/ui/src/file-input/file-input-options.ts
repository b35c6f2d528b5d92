/*
 * Defines a ready-made `accept` list for spreadsheets and the display styles, whose type is
 * derived from the object, so both stay in step.
 */
import type { ValueOf } from '#domain/type/value-of.ts';

export const FileInputAccept = {
  SPREADSHEET:
    '.xlsx, .xls, .csv, text/csv,application/vnd.openxmlformats-officedocument.spreadsheetml.sheet',
} as const;

export const FileInputDisplayType = {
  DROP_AREA: 'DROP_AREA',
  CAMERA_IMAGE: 'CAMERA_IMAGE',
  BUTTON: 'BUTTON',
  TEXT: 'TEXT',
  ICON: 'ICON',
  COMPACT_IMAGE: 'COMPACT_IMAGE',
} as const;
export type FileInputDisplayType = ValueOf<typeof FileInputDisplayType>;
