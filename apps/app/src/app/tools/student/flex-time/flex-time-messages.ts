/**
 * Holds the texts of the flex time page; REGISTRATION_SUCCESS_SUB_MESSAGE ends in a space because
 * the component appends the activity's name to it.
 */
export const StFlexTimeMessages = {
  REGISTERED_PERIODS: 'Registered Periods',
  UNREGISTERED_PERIODS: 'Unregistered Periods',
  PERIODS: 'Periods',
  ALL: 'All periods',
  REGISTERED: 'Registered',
  UNREGISTERED: 'Unregistered',
  FETCH_SCHEDULE_ERROR: 'Unable to fetch your schedule, please reload the page and try again',
  REGISTRATION_SUCCESS_TITLE: 'Activity registered',
  REGISTRATION_SUCCESS_SUB_MESSAGE: 'You have been registered to ',
} as const;
