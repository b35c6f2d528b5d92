/**
 * Supplies the wording for the schedule widget and the schedule table. All entries are fixed
 * strings except `PERIOD`, which adds the word only to pure digits: '3' becomes 'Period 3', while
 * 'Flex' and '3A' stay as they are.
 */
export const StudentScheduleWidgetMessages = {
  SCHEDULE_TITLE: "Today's Activities",
  SCHEDULE_TITLE_FOR_BELL: 'Today’s Schedule',
  SCHEDULE_HOMEROOM: 'My Homeroom',
  SCHEDULE_BUTTON_LABEL: 'View all',
  SCHEDULE_BUTTON_LABEL_FOR_BELL: 'Full schedule',
  EMPTY_SCHEDULE_TITLE: 'Schedule not available',
  EMPTY_SCHEDULE_DESC: 'Your schedule will be visible here',
  VIEW_IN_MY_CLASS: 'View in My Class',
  VIEW_GENERIC: 'View',
  /** A mere number would not be clear without a column header. */
  PERIOD: (period: string) => (/^\d+$/.test(period) ? `Period ${period}` : period),
} as const;

/**
 * A day without classes and a search without hits have separate texts.
 */
export const StudentScheduleTableMessages = {
  COLUMN_LABEL_PERIOD: 'Period',
  COLUMN_LABEL_COURSE: 'Course Title',
  COLUMN_LABEL_ROOM: 'Room',
  COLUMN_LABEL_START_TIME: 'Start Time',
  COLUMN_LABEL_END_TIME: 'End Time',
  COLUMN_LABEL_TEACHER: 'Teacher',
  EMPTY_SCHEDULE: "You don't currently have any classes scheduled",
  NO_MATCHES: 'No classes match your search',
  FETCH_ERROR: 'There was a problem fetching schedule',
  DAY: 'Day',
} as const;
