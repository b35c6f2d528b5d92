/**
 * Holds the texts for registering students to their homeroom teacher's activity in a chosen
 * period.
 */
export const PeriodSelectorMessages = {
  TITLE: "Register to homeroom teacher's activity",
  MESSAGE: 'Each student is registered to the activity of their homeroom teacher in this period.',
  PERIOD: 'Period Name',
  FETCH_ERROR: 'Unable to fetch periods',
  CANCEL: 'Cancel',
  REGISTER: 'Register',
} as const;
