/** The assigner's segment in the outlet "modal", and the paths of the actions that may follow it. */
export const SelectionAssignerRoutes = {
  ROOT: 'selection-assigner',
  HALL_PASS: 'hall-pass',
  BEHAVIOR: 'behavior',
  CHECK_IN: 'checkin',
} as const;

/** What stands in the address while the assigner is open. */
export interface SelectionAssignerParams {
  /** The selector of the tab to begin with. */
  readonly tab?: string;
  /** Where the way leads afterwards; without it, to the page beneath. */
  readonly originUrl?: string;
  /** For the action itself: what is chosen is given to the people of a file. */
  readonly importBehaviors?: boolean;
}
