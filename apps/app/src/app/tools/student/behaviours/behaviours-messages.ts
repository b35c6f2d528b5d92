import { OverdueActionType } from '#domain/behavior/consequence-rules.ts';

export const StBehavioursMessages = {
  ERROR_LOADING_BEHAVIORS: 'There was a problem loading your behaviors, try refreshing the page.',
  ACTIVE: 'Active Consequences',
  OVERDUE: 'Overdue Consequences',
  HISTORY: 'History',
  ALL: 'All',
  BEHAVIORS: 'Behaviors',
  CONSEQUENCES: 'Consequences',
} as const;

/**
 * The texts of empty lists, by the filter of the history, and the text for no active consequences.
 */
export const EMPTY_STATES = {
  active: {
    title: 'No active consequences yet',
    subtitle: 'Active consequences will be visible here',
  },
  behaviors: {
    title: 'No behaviors found',
    subtitle: 'Assigned behaviors will be visible here',
  },
  consequences: {
    title: 'No consequences found',
    subtitle: 'Assigned consequences will be visible here',
  },
  all: {
    title: 'No behaviors or consequences found',
    subtitle: 'Assigned behaviors and consequences will be visible here',
  },
} as const;

export const StBehaviourItemMessages = {
  ASSIGNED_BY: 'Assigned by',
  ASSIGNED_DATE: 'Assigned date',
  DUE_DATE: 'Due date',
  ID: 'ID',
  ID_NUMBER: (id: number) => `ID ${id}`,
  STATUS: 'Status',
  NO_STATUS: '—',
  CLOSE: 'Close',
  DUE_DATE_LINE: 'Due Date: ',
  ASSIGNED_DATE_LINE: 'Assigned Date: ',
  COMPLETED_DATE_LINE: 'Completed Date: ',
} as const;

/** The result of a consequence that was not completed in time. */
export const OVERDUE_ACTION_TAGS: Readonly<Record<string, string>> = {
  [OverdueActionType.ESCALATE]: 'Escalated',
  [OverdueActionType.ADDITIONAL]: 'Additional',
};

/** The reason for a consequence that followed from an overdue one. */
export const OVERDUE_ACTION_NOTES: Readonly<Record<string, string>> = {
  [OverdueActionType.ESCALATE]:
    'The original consequence was replaced with this new consequence because it was overdue. (The original consequence doesn’t require completion anymore)',
  [OverdueActionType.ADDITIONAL]:
    'You were assigned an additional consequence because the original consequence is overdue. (The original consequence still requires completion)',
};
