/**
 * Holds the fixed texts of the dialog in which an activity of a period is added, changed or
 * removed: titles, buttons, the empty state, the removal question and the failures. With `as
 * const` each text keeps its literal type and is read-only to the type checker.
 */
export const FtmPeriodsActivityEditMessages = {
  MODAL_TITLE: 'Change Activity',
  MODAL_TITLE_NEW: 'Add Activity',
  BUTTON_LABEL_CANCEL: 'Cancel',
  BUTTON_LABEL_ADD: 'Add',
  BUTTON_LABEL_REMOVE: 'Remove',
  BUTTON_ACTIVITY_TEMPLATES: 'Go there',
  EMPTY_STATE_TITLE: 'No activities found',
  EMPTY_STATE_SUBTITLE: 'To add an activity, you must first create an activity template',
  REMOVE_QUESTION:
    'Remove this activity from the period? Its registrations are removed with it, and the students are notified.',
  SAVE_FAILED: 'The activity could not be saved',
  ALREADY_OFFERED: 'This activity is already in the period',
  OTHER_SCHOOLS:
    'Students of other schools are registered, so only the district can replace this activity',
  LOAD_FAILED: 'The activities could not be loaded',
} as const;
