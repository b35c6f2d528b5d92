/**
 * Holds the texts of the restrictions page and its two editors as constant objects, one for each
 * part of the screen. The objects are not private to one component: the list editor also takes its
 * success texts from the first one, and the blackout editor takes its failure texts from the
 * table's. A changed text can therefore show up in more than one place. `as const` makes the
 * properties read-only and keeps their literal types.
 */
export const HpmRestrictionsMessages = {
  BUTTON_CREATE_NEW: 'Create',
  BUTTON_CREATE_NO_PARTY: 'No party group',
  BUTTON_CREATE_BLACKOUT: 'Blackout schedule',
  NO_PARTY_GROUP_HEADER: 'No Party Groups',
  NO_PASS_LISTS_HEADER: 'Pass List',
  NO_PARTY_TOOLTIP:
    'Allows you to create a group of users that are not allowed in the hallway at the same time.',
  SNACK_UPDATE_SUCCESS: 'No Party List Updated Successfully',
  SNACK_DELETE_SUCCESS: 'No Party List Deleted Successfully',
  SNACK_CREATE_SUCCESS: 'Successfully Created New List',
} as const;

/**
 * Success texts are not found here, since the editor takes them from `HpmRestrictionsMessages`.
 * `SNACK_UPDATE_FAIL` is shown for a failed deletion as well as for a failed rename, so its
 * wording has to fit both.
 */
export const HpmRestrictionsEditMessages = {
  MODAL_TITLE: 'Create List',
  // A function because the kind depends on the list's type; a kind of 'Pass List' would give 'Edit
  // Pass List'.
  MODAL_TITLE_EDIT: (kind: string) => `Edit ${kind}`,
  NAME: 'Name',
  BUTTON_LABEL_CREATE: 'Create',
  BUTTON_LABEL_SAVE: 'Save',
  BUTTON_LABEL_CLOSE: 'Close',
  BUTTON_LABEL_DELETE: 'Delete',
  DISCARD_QUESTION: 'Are you sure you want to discard this new list?',
  DELETE_QUESTION: 'Are you sure you want to delete this list?',
  ERROR_OPENING_MODAL: 'Something went wrong while trying to open the modal.',
  SNACK_CREATE_FAIL: 'Error Creating New List',
  SNACK_UPDATE_FAIL: 'Error Updating No Party List',
} as const;

/**
 * `SAVE_FAILED` and `DELETE_FAILED` are also used by the blackout editor, and `SAVE_FAILED` has to
 * suit a new schedule as well as a changed one.
 */
export const HpmBlackoutTableMessages = {
  SECTION_TITLE: 'Campus Blackout Schedules',
  TOOLTIP_SCHEDULE: "Allows you to specify times when students can't be given hall passes.",
  COLUMN_LABEL_LIST_NAME: 'Schedule Name',
  COLUMN_LABEL_DAYS_ACTIVE: 'Days Active',
  COLUMN_LABEL_STATUS: 'Active',
  COLUMN_LABEL_EDIT: 'Edit',
  BUTTON_LABEL_ADD_NEW: 'Add new',
  TABLE_VIEW_MORE: 'View More',
  TABLE_VIEW_LESS: 'View Less',
  EMPTY_STATE_TITLE: 'No blackout schedules',
  LOAD_FAILED: 'The blackout schedules could not be loaded',
  CREATED: "You've created a new schedule!",
  SAVED: 'Schedule Saved',
  DELETED: 'Schedule deleted',
  SAVE_FAILED: 'The schedule could not be saved',
  DELETE_FAILED: 'The schedule could not be deleted',
} as const;

/**
 * `TIMES_REQUIRED` and `DAYS_REQUIRED` state the minimum of one that the editor's `notEmpty` rule
 * sets, so they must change together with it.
 */
export const HpmBlackoutEditMessages = {
  COLUMN_LABEL_START_TIME: 'Start Time',
  COLUMN_LABEL_END_TIME: 'End Time',
  MODAL_TITLE: 'Create Blackout Schedule',
  MODAL_TITLE_EDIT: 'Edit Blackout Schedule',
  SECTION_TITLE_TIME_SCHEDULE: 'Time Schedule',
  SECTION_TITLE_ACTIVE_DAYS: 'Days Active',
  BUTTON_LABEL_ADD_TIME: 'Add time',
  BUTTON_LABEL_DELETE: 'Delete',
  DELETE_QUESTION: 'Are you sure you want to delete this blackout schedule?',
  NEW_SCHEDULE_NAME_PLACEHOLDER: 'Schedule name',
  TIMES_REQUIRED: 'You must add at least 1 time slot',
  DAYS_REQUIRED: 'You must select at least 1 day',
  NO_TIMESLOTS_TITLE: 'No time slots',
  NO_TIMESLOTS_SUBTITLE: 'Start by adding a new time slot for this black out schedule.',
} as const;
