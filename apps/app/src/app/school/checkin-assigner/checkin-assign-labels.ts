/**
 * Texts for the check-in assigner, with one object for the reasons and their fields and one for
 * the flex activities. CHECK_IN and CHECK_OUT label the direction toggle and also end the title of
 * the people selector.
 */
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

/**
 * FALLBACK_TITLE is used when an activity has no title or an empty one.
 */
export const FlexActivityTabLabels = {
  TITLE: 'Flex Activity',
  FALLBACK_TITLE: 'FlexTime Activity',
  CAROUSEL_TITLE: 'Select a flex activity',
  PERIOD: 'FlexTime Period',
  EMPTY_HEADING: 'No Activities found',
  EMPTY_MESSAGE: "Looks like you don't have any activities to check in users to",
} as const;
