export const ReportPageMessages = {
  REPORT_TYPE: 'Report Type',
  BACKEND_ERROR: 'There was an error retrieving the data. Please try again.',
  SCHEDULE_ERROR: 'The report could not be scheduled',
  SEE_ALL: 'See all',
} as const;

export const ReportColumnMessages = {
  NAME: 'Name',
  STUDENT_ID: 'ID',
  ROLE: 'Role',
  GRADE: 'Grade',
} as const;

export const ReportFilterMessages = {
  PEOPLE: 'Search by name, ID or email',
  GRADE: 'Grade',
  USER_LIST: 'User list',
  OPTIONS_ERROR: 'Some filters could not be loaded',
} as const;
