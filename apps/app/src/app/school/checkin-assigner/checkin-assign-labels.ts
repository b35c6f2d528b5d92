export const CheckinAssignLabels = {
  MODAL_LABEL: 'Assign Check in',
  CHECK_IN: 'Check in',
  CHECK_OUT: 'Check out',
  DIRECTION: 'Check in or out',
  CAROUSEL_TITLE: 'Select a check in',
  EMPTY_HEADING: 'No Check in reasons found',
  EMPTY_MESSAGE: 'Active Check in reasons will appear here',
  NOTE_LABEL: 'Note (optional)',
} as const;
