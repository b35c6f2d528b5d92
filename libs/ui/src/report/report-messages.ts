/*
 * Holds the English texts of the report components, grouped by the place that shows them. Most are
 * constants, while those with a number are functions that format it.
 */
import { formatCount } from '../text/format-count.ts';

export const RowActionMessages = {
  EDIT: 'Edit',
  ARCHIVE: 'Archive',
  HISTORY: 'History',
  SUMMARY: 'Summary',
  ARCHIVE_HEADING: 'Are you sure you want to archive this record?',
  CANCEL: 'Cancel',
  ARCHIVE_SUCCESS: 'Record archived',
  ARCHIVE_ERROR: 'Failed to archive record',
  EDIT_SUCCESS: 'Record updated',
} as const;

export const BulkArchiveMessages = {
  HEADING: 'Are you sure you want to archive the selected records?',
  SUCCESS: 'Records archived',
  ERROR: 'Failed to archive records.',
} as const;

export const ReportTableMessages = {
  SELECT: 'Select',
  SELECT_ALL: 'Select all',
  // The wording has no noun, so it fits one row as well as many.
  SELECTED: (count: number) => `${formatCount(count)} selected`,
  SELECTED_PAGE: (count: number) => `${formatCount(count)} selected, all on this page`,
  // Both numbers are shown as given: 120 and 20 read "120 selected, 20 not shown". Nothing is
  // subtracted, so the caller passes the full count first.
  SELECTED_HIDDEN: (count: number, hidden: number) =>
    `${formatCount(count)} selected, ${formatCount(hidden)} not shown`,
  CLEAR_SELECTION: 'Clear selection',
  ACTIONS: 'Actions',
  SHOW_ALL_OF: 'Show all of',
  EMPTY_TITLE: 'No results found',
  EMPTY_SUBTITLE: 'Try changing your search or filtering and try again.',
  ERROR_TITLE: 'This report could not be loaded',
} as const;

/**
 * The button and the title of the column settings are separate entries, so a new wording has to be
 * made in both.
 */
export const ReportViewMessages = {
  SCHEDULE_REPORTS_BUTTON: 'Schedule a report',
  EXPORT_LIST_BUTTON: 'Export data',
  COLUMN_SETTINGS_BUTTON: 'Column settings',
  COLUMN_SETTINGS_TITLE: 'Column Settings',
  SHOW_COLUMNS: 'Show columns:',
  NO_ROOM: 'Not enough room',
  MENU: 'Report options',
} as const;

export const ReportExportMessages = {
  SUCCESS: 'Report downloaded',
  ERROR: 'Failed to export report',
} as const;

export const ModalTableMessages = { TITLE: 'Details', CLOSE: 'Close' } as const;
