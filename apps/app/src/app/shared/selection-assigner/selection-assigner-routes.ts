/**
 * The assigner's segment in the outlet "modal", and the paths of the actions that can follow it.
 */
export const SelectionAssignerRoutes = {
  ROOT: 'selection-assigner',
  HALL_PASS: 'hall-pass',
  BEHAVIOR: 'behavior',
  CHECK_IN: 'checkin',
} as const;

/** The query parameters of the assigner. */
export interface SelectionAssignerParams {
  /** The selector of the tab that opens first. */
  readonly tab?: string;
  /** The page to open afterwards. Defaults to the page beneath. */
  readonly originUrl?: string;
  /** Passed to the action. If set, the people come from an imported file. */
  readonly importBehaviors?: boolean;
}
