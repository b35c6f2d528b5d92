/** The keys of columns that many reports have. The client sorts by a key, and the backend knows it. */
export const ReportColumn = {
  NAME: 'name',
  STUDENT_ID: 'studentId',
  ROLE: 'role',
  GRADE: 'grade',
  ISSUED_BY: 'issuedBy',
  TYPE: 'type',
  STATUS: 'status',
  PERIOD: 'period',
  NOTE: 'note',
} as const;
