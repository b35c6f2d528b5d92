/** The keys by which the flex time reports are sorted, beside those of `ReportColumn`. */
export const FlexReportColumn = {
  ACTIVITY: 'activity',
  ACTIVITIES: 'activities',
  ASSIGNED: 'assigned',
  ATTENDANCE: 'attendance',
  CHECK_INS: 'checkIns',
  LOCATION: 'location',
  PERIOD_DATE: 'periodDate',
  PERIOD_TIME: 'periodTime',
  REGISTERED: 'registered',
  REGISTERED_BY: 'registeredBy',
  REGISTERED_DATE: 'registeredDate',
  TARDY_CHECK_INS: 'tardyCheckIns',
  TEACHER: 'teacher',
  TOTAL_TIME: 'totalTime',
} as const;
