/** The columns of the report on an event's people, beside their names and IDs. */
export const EventReportColumn = {
  TICKETS: 'tickets',
  CHECKIN_TIME: 'checkinTime',
  CHECKOUT_TIME: 'checkoutTime',
} as const;
