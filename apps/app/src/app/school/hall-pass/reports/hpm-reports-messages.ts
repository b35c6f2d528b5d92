export const HpmReportsMessages = {
  SELECT_LABEL_TYPE: 'Hall pass type',
  SELECT_LABEL_STATUS: 'Status',
  SELECT_LABEL_DENIED_BY: 'Denied by',
  SELECT_LABEL_NO_PARTY: 'Denied by no party group',
  SELECT_LABEL_BLACKOUT: 'Denied by blackout',
  SELECT_OPTION_ALL: 'All',
  CREATED_BY_LABEL: 'Created by',
  CREATED_BY_LABEL_STUDENT: 'Student created',
  CREATED_BY_LABEL_STAFF: 'Staff created',
  REPORT_SUMMARY: 'Hall Pass Summary Report',
  REPORT_TYPES: 'Hall Pass Types Report',
  REPORT_CREATORS: 'Staff Report',
  REPORT_USERS: 'Students Report',
  REPORT_HISTORY: 'Hall Pass History Report',
  REPORT_LATE: 'Overdue Hall Pass Report',
} as const;

export const HpmReportsColumnMessages = {
  TYPE: 'Hall pass type',
  STATUS: 'Status',
  DATE: 'Date',
  START_TIME: 'Start time',
  END_TIME: 'End time',
  PASS_TIME: 'Pass time',
  PERIOD: 'Period',
  APPROVED_BY: 'Approved by',
  PASSES: 'Passes',
  DENIED: 'Denied',
  OVERRIDDEN: 'Overridden',
  LATE_PASSES: 'Overdue passes',
  LATE_TIME: 'Overdue time',
} as const;

export const HpmReportsSummaryMessages = {
  STAT_CARD_TOTAL_PASSES: 'Number of Passes',
  STAT_CARD_TOTAL_TIME: 'Total Pass Time',
  MEASURE_PASSES: 'passes',
  MEASURE_TIME: 'time',
  SECTION_HEADING_USERS: 'Top Students',
  SECTION_HEADING_CREATORS: 'Top Staff',
  SECTION_HEADING_HALL_PASSES: 'Top Hall Passes',
  NO_DATA: "There's no data for this time period you've selected.",
} as const;

export const HpmRecordEditMessages = {
  RECORD_EDIT_TITLE: 'Edit Record',
  RECORD_EDIT_TYPE: 'Pass type',
  RECORD_EDIT_NOTE: 'Note (optional)',
  RECORD_EDIT_START_DATE: 'Start date',
  RECORD_EDIT_END_DATE: 'End date',
  RECORD_EDIT_START_TIME: 'Start time',
  RECORD_EDIT_END_TIME: 'End time',
  RECORD_EDIT_FORM_ERROR: 'Please fix the errors in the form to continue',
  TYPES_FAILED: 'Failed to fetch hall pass types',
  SAVE_FAILED: 'The record could not be saved',
} as const;
