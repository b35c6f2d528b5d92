import { formatCount } from '#ui/text/format-count.ts';

/** The forms of a verb from which the texts of an action are composed. */
export interface ActionWords {
  readonly verb: 'Assign' | 'Register';
  readonly action: 'Assignment' | 'Registration';
}

export const ASSIGN: ActionWords = { verb: 'Assign', action: 'Assignment' };
export const REGISTER: ActionWords = { verb: 'Register', action: 'Registration' };

export const FlexActionMessages = {
  DONE: (verb: string) => `${verb}ed`,
  ANYWAY: (verb: string) => `${verb} anyway`,
  SUMMARY: (action: string) => `${action} summary`,
  NOT_DONE: (done: string) => `could not be ${done}`,
  SUCCESS: (verb: string) => `Student(s) successfully ${verb.toLowerCase()}ed`,
  PICK: (verb: string) => `Select the people you want to “${verb}”`,
  PICK_TO_REPLACE: (verb: string) =>
    `Select the people you want to “${verb}” to replace the activity`,
  ASSIGNMENT_DENIED: 'Assignment denied',
  FAILED: (action: string) => `${action} failed`,
  ELSEWHERE: (kind: string) => `This student is already ${kind.toLowerCase()} to another activity`,
  ELSEWHERE_REASON: (kind: string) => `${kind} to another activity`,
  REPLACE_QUESTION: 'Would you like to replace their current activity?',
  BY: (kind: string) => `${kind} by`,
  STUDENT: 'Student',
  ACTIVITY: 'Activity',
  TEACHER: 'Teacher',
  LOCATION: 'Location',
  CANCEL: 'Cancel',
  CLOSE: 'Close',
  UNKNOWN_ERROR: 'Something went wrong, please try again later',
} as const;

export const FlexRegistrationActionMessages = {
  USERLIST_MODAL_HEADING: 'Register to homeroom teacher is not available',
  USERLIST_MODAL_MESSAGE:
    "You must first create homerooms to register the students to their homeroom teacher's activity. Go to People / User List and select the user lists you would like to use as homerooms",
  USERLIST_MODAL_CONFIRM: 'Go to User List',
  UNREGISTERED_MODAL_HEADING: 'Register unregistered students?',
  UNREGISTERED_MODAL_MESSAGE: (count: number) =>
    `${formatCount(count)} students will be registered to their homeroom teacher's activity.`,
  UNREGISTERED_MODAL_CLOSE: 'Cancel',
  UNREGISTERED_MODAL_CONFIRM: 'Register',
  ERROR_MODAL_TITLE: 'Registration Summary',
  ERROR_MODAL_MESSAGE: 'could not be registered',
  ERROR_MODAL_CLOSE: 'Close',
  SUCCESS_SNACKBAR_MESSAGE: 'Student(s) successfully registered',
} as const;

export const FlexAssignMessages = {
  ASSIGNED: 'Activity Assigned!',
  REGISTERED: 'Activity Registered!',
} as const;

export const FlexActivitySelectorMessages = {
  TITLE: 'FlexTime Activity',
  ASSIGN: 'Assign',
  REGISTER: 'Register',
  REMOVE: 'Remove',
  CHECK_IN: 'Check in',
  CHECKED_IN: 'checked in',
  CHECK_IN_TARDY: 'Check in tardy',
  TARDY: 'Tardy',
  TARDY_MESSAGE: (activity: string) => `Tardy - ${activity}`,
  CHECK_IN_FAILED: 'Something went wrong, please try again',
  REMOVED_TITLE: 'Registration Removed',
  REMOVED_MESSAGE: 'Successfully removed registration for',
  REMOVE_FAILED: 'Error removing registration for user, please try again later',
  NOT_REGISTERED: 'Not registered to this activity',
  REGISTER_QUESTION: 'Would you like to register and check the student in?',
  REPLACE_QUESTION: (verb: string) => `Would you like to ${verb} and check the student in?`,
  ASSIGNED_ELSEWHERE: "A student can't be checked in if they are assigned to another activity",
  ELSEWHERE: (kind: string) => `${kind} to another activity`,
  DENY: 'Deny',
  CLOSE: 'Close',
  CANCELLED: 'Cancelled check in',
} as const;
