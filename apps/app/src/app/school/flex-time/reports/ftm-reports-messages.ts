/*
 * Holds the texts of the flex time reports, grouped by where they are used: filters and report
 * labels, route titles, column headers, and the actions for unregistered students. The
 * unregistered component spreads two of these groups into one object, so a key that occurs in both
 * would take its text from the later one.
 */
import { formatCount } from '#ui/text/format-count.ts';

/**
 * The keys ending in _LABEL name whole reports, while HISTORY is the label of the row action that
 * opens the registrations.
 */
export const FtmReportsFilterMessages = {
  SELECT_ACTIVITY: 'Activity',
  SELECT_PERIOD: 'Period',
  OTHER_DATES: 'Not on these dates',
  SELECT_CHECKIN_STATUS: 'Status',
  SELECT_REGISTRANT: 'Student',
  SELECT_REGISTERER: 'Registered by',
  UNREGISTERED_NO_PERIOD_ERROR: 'Need at least one period selected to find unregistered students',
  UNREGISTERED_EMPTY: 'Try selecting a different period.',
  HISTORY_LABEL: 'FlexTime History Report',
  UNREGISTERED_LABEL: 'FlexTime Unregistered Report',
  ACTIVITIES_LABEL: 'Activity Report',
  STUDENTS_LABEL: 'Student Report',
  STAFF_LABEL: 'Staff Report',
  HISTORY: 'History',
} as const;

/** The titles of the reports' routes. */
export const FtmReportTitles = {
  HISTORY: 'History',
  UNREGISTERED: 'Unregistered',
  ACTIVITIES: 'Activities',
  STUDENTS: 'Students',
  STAFF: 'Staff',
} as const;

export const FtmReportHeaders = {
  STATUS: 'Status',
  ACTIVITY: 'Activity',
  TEACHER: 'Teacher',
  LOCATION: 'Location',
  PERIOD: 'Period',
  PERIOD_DATE: 'Date',
  PERIOD_TIME: 'Time',
  CHECKED_IN: 'Checked in',
  TYPE: 'Type',
  REGISTERED_BY: 'Registered by',
  REGISTERED_DATE: 'Registered on',
  NOTE: 'Note',
  ACTIVITIES: 'Activities',
  ASSIGNED: 'Assigned',
  REGISTERED: 'Registered',
  CHECK_INS: 'Check ins',
  TARDY: 'Tardy',
  ATTENDANCE: 'Attendance',
  TOTAL_TIME: 'Total time',
} as const;

export const FlexUnregisteredMessages = {
  ASSIGN_LABEL: 'Assign',
  REGISTER_LABEL: 'Register',
  REGISTER_TO_HOMEROOM: 'Register to homeroom teacher',
  HOMEROOM_FAILED: 'There was a problem registering students to their homeroom teacher',
  ASSIGN_FAILED: 'Error assigning activity:',
  // Is a function because the text depends on the current size of the selection.
  SELECTED: (count: number) => `${formatCount(count)} selected`,
} as const;
