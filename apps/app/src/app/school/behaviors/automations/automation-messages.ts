/*
 * Holds the user-visible text of the automation screens as constant objects, plus small functions
 * for sentences that depend on a name or a count. The two editor objects spread in the same delete
 * questions, so that wording is kept in one place. Some entries do more than label: the `value`
 * strings in the option lists end up in form drafts and are compared in code, so changing them
 * changes behavior, while changing a `label` does not. `as const` keeps these strings as literal
 * types and makes the objects read-only for the type checker.
 */
import { formatCount } from '#ui/text/format-count.ts';

/**
 * Texts for the page with the groups and for the list of steps inside a group. Both import this
 * object under the short name `messages`.
 */
export const BmTypesAutomationsMessages = {
  TOOLTIP:
    'Allows you to automate assigning consequences based on the number of behaviors received',
  BUTTON_CREATE: 'Create automation group',
  EMPTY_STATE_TITLE: 'No automations exist',
  EMPTY_STATE_ACTION_BUTTON: 'Create automation',
  EMPTY_DISABLED_TITLE: 'Automations are disabled',
  EMPTY_DISABLED_DESC: 'You must enable consequences in settings in order to use them',
  INACTIVE_GROUP: 'One or more automation groups are currently deactivated',
  // Takes the group names already joined into one string, such as "Tardy, Phone use". The page
  // calls this and the next function only with a non-empty string, since nothing here handles a
  // sentence that would end at the colon.
  INACTIVE_BEHAVIOR: (names: string) => `These groups count a deactivated behavior: ${names}`,
  INACTIVE_CONSEQUENCE: (names: string) => `These groups use a deactivated consequence: ${names}`,
  REPORT: 'Report',
  EDIT: 'Edit',
  ACTIVE: 'Active',
  ADD_STEP: 'Add automation',
  NO_STEPS: 'Add the first automation',
  THRESHOLDS: 'At count',
  // The number is left out for 1: `REPEATS(1)` gives "then every behavior" and `REPEATS(3)` gives
  // "then every 3 behaviors".
  REPEATS: (every: number) => `then every ${every === 1 ? 'behavior' : `${every} behaviors`}`,
  LOAD_ERROR: 'failed to fetch all automation groups',
  STEPS_ERROR: 'failed to fetch all automation actions',
  STATUS_ERROR: 'Failed to update consequence automation',
} as const;

/**
 * Spread first into both editor objects, so a key of the same name written below the spread would
 * replace the shared text there.
 */
const QUESTIONS = {
  DELETE_CONFIRM_TITLE: 'Are you sure you want to delete this automation group?',
  DELETE_CONFIRM_DISCARD_TITLE: 'Are you sure you want to discard this this automation group?',
} as const;

/**
 * Texts for the editor of a whole group. The entries of `FREQUENCIES` pair a stored value with its
 * label and a help text; `CUSTOM` has an empty help text because its dates are entered by hand.
 * `SUCCEEDED` has a text for creating and none for updating or deleting.
 */
export const AutomationGroupEditMessages = {
  ...QUESTIONS,
  MODAL_TITLE_CREATE: 'Create Automation Group',
  MODAL_TITLE_EDIT: 'Edit Automation Group',
  BEHAVIORS_WARNING_MESSAGE:
    'One or more selected behaviors are currently deactivated and can’t be used',
  FIELD_GROUP_NAME: 'Automation group name (eg. Tardy Policy)',
  FIELD_INTERNAL_DESC: 'Internal description (optional)',
  FIELD_BEHAVIOR: 'Behavior',
  FIELDSET_BEHAVIOR_TRIGGERING: 'Behavior triggering automation',
  FIELDSET_FREQUENCY_RESET: 'Reset counter automatically',
  FIELDSET_FREQUENCY_RESET_DESC:
    'All students will be reset back to 0 for the behaviors triggering the automation',
  FIELD_AUTO_RESET_FREQUENCY: 'Frequency (option)',
  FIELD_AUTO_RESET_TIME: 'Time',
  FIELD_AUTO_RESET_CUSTOM_DATES: 'Dates',
  TIME_OVER: 'This time has passed today. Choose a later one, or remove today from the dates.',
  FREQUENCIES: [
    { value: 'DAILY', label: 'Daily', help: 'The counter will be reset at 12am every day' },
    { value: 'WEEKLY', label: 'Weekly', help: 'The counter will be reset at 12am every Sunday' },
    {
      value: 'MONTHLY',
      label: 'Monthly',
      help: 'The counter will be reset at 12am every first of the month',
    },
    { value: 'CUSTOM', label: 'Custom dates', help: '' },
  ],
  FIELDSET_MANUAL_COUNTER_RESET: 'Manual automation counter reset',
  FIELDSET_MANUAL_COUNTER_RESET_DESC:
    'Reset the behavior(s) count triggering the automations back to 0 or update to a specific value',
  MANUAL_COUNTER_RESET_BTN: 'Reset / update',
  MANUAL_COUNTER_ALL_STUDENT_BTN: 'All students',
  MANUAL_COUNTER_STUDENT_BTN: 'Select student(s)',
  LOAD_ERROR: 'failed to fetch automation group',
  SUCCEEDED: { create: 'Successfully created new automation group' },
  FAILED: {
    create: 'failed to create automation group',
    update: 'failed to update automation group',
    delete: 'failed to delete automation group',
  },
} as const;

/**
 * Texts for the step editor, which lays them over `BmMessages`. The note placeholder is an
 * ordinary quoted string, so `${behaviorName}` and the others appear literally as an example of
 * what can be typed; backticks would make TypeScript evaluate them. `AFTER` and `NEVER` in
 * `REPEAT_ENDS` are the values the step editor tests before it saves an end.
 */
export const AutomationStepEditMessages = {
  ...QUESTIONS,
  FORM_TITLE_ADD: 'Add automation for',
  FORM_TITLE_EDIT: 'Edit automation for',
  FIELD_NAME: 'Automation name',
  FIELD_INTERNAL_DESC: 'Internal description (optional)',
  FIELD_SEND_STUDENT_NOTE: 'Send note to student',
  FIELD_STUDENT_NOTE: 'Note to student',
  FIELD_STUDENT_NOTE_PLACEHOLDER:
    'e.g: You were assigned your ${behaviorName} number  ${behaviorCount} and are getting a ${consequenceName} as a result',
  FIELD_BEHAVIOR_THRESHOLD: 'Behavior count threshold',
  FIELD_BEHAVIOR_THRESHOLD_DESC: 'This automation will be triggered when this threshold is met',
  FIELD_CONSEQUENCE_TO_ASSIGN: 'Consequence to assign',
  FIELD_DAYS_TO_COMPLETED: 'Number of days to complete consequence',
  FIELD_DAYS_TO_COMPLETED_TOOLTIP_DISABLED:
    'To have this setting enabled, the "consequence to assign" needs to require completion and have "due date" turned on.',
  FIELD_DAYS_TO_COMPLETED_TOOLTIP:
    'Choose 0 to complete a consequence before the end of the day. Weekends don’t count towards the number of days to complete the consequence.',
  FIELD_REPEAT_AUTOMATION: 'Repeat automation',
  FIELD_REPEAT_FREQUENCY: 'Repeat every',
  // An empty input arrives as null and counts as 0, so null, 0 and 1 give "behavior" and 2 gives
  // "behaviors".
  BEHAVIORS: (count: number | null) => ((count ?? 0) > 1 ? 'behaviors' : 'behavior'),
  FIELD_REPEAT_END: 'End',
  REPEAT_ENDS: [
    { value: 'NEVER', label: 'Never', id: 'pbis-auto-edit-click-end-never' },
    { value: 'AFTER', label: 'After', id: 'pbis-auto-edit-click-end-after' },
  ],
  FIELD_OCCURRENCES: 'Occurrences',
  DISABLED_CONSEQUENCE_WARNING: 'This automation is using a deactivated consequence',
  LOAD_ERROR: 'failed to fetch automation action',
  SUCCEEDED: {},
  FAILED: {
    create: 'failed to create automation action',
    update: 'failed to update automation action',
    delete: 'failed to delete automation action',
  },
} as const;

/**
 * Texts for setting counters by hand and for the people selector that resets them. `EXPLANATION`
 * is indexed by the `type` of the reset dialog's data and has no entry for `selection`, because
 * the dialog shows a button for choosing students in that case. A new type without such a button
 * needs an entry here.
 */
export const AutomationResetMessages = {
  TITLE_ALL: 'Update All Students Counter',
  TITLE_SOME: 'Update Student(s) Counter',
  EXPLANATION: {
    all: 'The counter of every student is set to this value. No consequence is assigned or undone.',
    report: 'The selected counters are set to this value. No consequence is assigned or undone.',
  },
  STUDENTS: 'Student(s) to update',
  VALUE: 'New automation counter value',
  NEXT: 'Next',
  CANCEL: 'Cancel',
  UPDATE: 'Update',
  RESET: 'Reset counters',
  UPDATED: 'Counters updated',
  ERROR: 'Failed to reset automations stats',
  REPORT_ERROR: 'Failed to reset automations stats. Some counters may have been updated',
  SUCCESS_TITLE: 'Success!',
  // The count is the number of people submitted, not the number of counters that had a value other
  // than 0.
  SUCCESS: (count: number) => `Resetted counters for ${formatCount(count)} people`,
} as const;
