export const HpmDashboardMessages = {
  TITLE: 'Dashboard',
  PASSES_SHOWN: 'Passes shown',
  ALL_PASSES: 'All passes',
  MY_PASSES: 'My passes',
  SEARCH: 'Search students',
  BUTTON_LABEL_ASSIGN_HALLPASS: 'Assign hall pass',
} as const;

export const HpmDashboardTableMessages = {
  COLUMN_LABEL_STATUS: 'Status',
  COLUMN_LABEL_TIMER: 'Timer',
  COLUMN_LABEL_NAME: 'Name',
  COLUMN_LABEL_CURRENT_CLASS: 'Current class',
  COLUMN_LABEL_PASS: 'Pass',
  COLUMN_LABEL_START_TIME: 'Start time',
  COLUMN_LABEL_AUTHOR: 'Approved by',
  STARTS: 'Starts',
  BUTTON_END: 'End',
  EMPTY_STATE_TITLE: 'No hall passes found',
  EMPTY_STATE_SUBTITLE: 'Try changing your search or filtering and try again.',
  STREAM_ERROR: 'There was an issue loading this stream',
  NETWORK_ERROR: 'Network Error',
} as const;

export const HpmActionMessages = {
  ASSIGN_SUCCESS: 'Hall pass assigned',
  END_SUCCESS: 'Hall pass ended successfully',
  END_ERROR: 'Sorry, could not end hall pass',
} as const;

export const HallPassAssignLabels = {
  MODAL_LABEL: 'Assign Hall Pass',
  STUDENT: 'Student',
  TYPE: 'Pass',
  NOTE_LABEL: 'Note to student (optional)',
  START_LABEL: 'Assign hall pass',
  CANCEL: 'Cancel',
  LOAD_ERROR: 'Students and passes could not be loaded. Close and try again.',
} as const;
