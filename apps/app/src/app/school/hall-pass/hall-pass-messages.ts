/**
 * Holds the texts of the hall-pass screens, grouped into constant objects by the place that uses
 * them. Fixed texts are plain strings, and texts with a name or number in them are functions.
 * `HallPassService` takes its failure messages from the first two groups, and its tests search the
 * page for parts of them, so rewording one can break a test.
 */
export const HallPassMessages = {
  CREATE_ERROR: 'Failed to create hall pass',
  END_ERROR: 'Sorry, could not end hall pass',
  STARTS: 'Starts',
  // Leaves out zero minutes: 0 and 42 give "42 s", while 3 and 5 give "3 min 5 s". The caller
  // splits the time, so `seconds` is the rest after the full minutes.
  TIME_TAKEN: (minutes: number, seconds: number) =>
    minutes ? `${minutes} min ${seconds} s` : `${seconds} s`,
  MINUTES_LEFT: (minutes: number) => `${minutes} min left`,
  MINUTES_OVERDUE: (minutes: number) => `${minutes} min overdue`,
  // An empty name gives the sentence without the leading colon part.
  NOW_OVERDUE: (student: string) =>
    student ? `${student}: hall pass overdue` : 'Hall pass overdue',
  CLOSE: 'Close',
  DETAIL_PASS: 'Hall pass',
  DETAIL_STUDENT: 'Student',
  DETAIL_REQUESTER: 'Requested by',
  DETAIL_NOTE: 'Note',
} as const;

export const HpmActionMessages = {
  START_SUCCESS: 'Hall pass started successfully',
  START_ERROR: 'Failed to start hall pass',
  CANCEL_CONFIRM_TITLE: 'Cancel Pass',
  CANCEL_CONFIRM_DESC: 'Are you sure you want to cancel this hall pass?',
  CANCEL_CONFIRM_BTN: 'Cancel Pass',
  CANCEL_SUCCESS: 'Hall pass cancelled successfully',
  CANCEL_ERROR: 'Failed to cancel Hall Pass',
  END_CONFIRM_TITLE: 'End Pass',
  END_CONFIRM_DESC: 'Are you sure you want to end this hall pass?',
  END_CONFIRM_BTN: 'End Pass',
  END_SUCCESS: 'Hall pass ended successfully',
  END_ERROR: 'Failed to end hall pass',
  PENDING_TITLE: 'Hall pass request',
  APPROVE_CONFIRM_DESC: 'Are you sure you want to approve this hall pass?',
  APPROVE_CONFIRM_BTN: 'Approve',
  APPROVE_SUCCESSS: 'Hall pass successfully approved',
  APPROVE_ERROR: 'Failed to approve hall pass.',
  DENY_CONFIRM_TITLE: 'Deny Pass',
  DENY_CONFIRM_DESC: 'Are you sure you want to deny this hall pass?',
  DENY_CONFIRN_BTN: 'Deny Pass',
  DENY_SUCCESSS: 'Hall pass denied successfully',
  DENY_ERROR: 'Failed to deny hall pass.',
  ALREADY_ANSWERED: 'This request has already been answered or withdrawn.',
  ALREADY_ENDED: 'This hall pass has already ended.',
  NOTE_TO_REQUESTER: 'Note (optional)',
} as const;

/**
 * `HEADING` and `OUTCOME` have the same four keys, so one outcome can select both texts. A new
 * outcome needs an entry in each.
 */
export const HallPassRequestMessages = {
  WAITING_TITLE: 'Waiting for approval',
  // The text reverses the parameters: "Library" and "Clara" give "Clara has been asked: Library".
  WAITING_FOR: (passName: string, approver: string) => `${approver} has been asked: ${passName}`,
  CANCEL_REQUEST: 'Cancel request',
  ANSWERED: 'Hall pass requests answered',
  HEADING: {
    approved: 'Hall pass approved',
    denied: 'Hall pass denied',
    cancelled: 'Hall pass request cancelled',
    timedOut: 'Request for a hall pass has timed out',
  },
  OUTCOME: {
    approved: 'Approved',
    denied: 'Denied',
    cancelled: 'Cancelled',
    timedOut: 'Timed out',
  },
} as const;

export const HallpassManagerMessages = {
  DASHBOARD: 'Dashboard',
  REPORTS: 'Reports',
  TYPES: 'Pass types',
  RESTRICTIONS: 'Restrictions',
  SETTINGS: 'Settings',
} as const;
