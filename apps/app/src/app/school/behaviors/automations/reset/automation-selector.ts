import type { PeopleSelectorHandle } from '#app/shared/people-selector/people-selector-handle.ts';

export interface AutomationSelectorData {
  /** The automation group whose counters are reset. */
  readonly id: number;
}

export const AutomationSelector = 'Automation' as PeopleSelectorHandle<
  'Automation',
  'reset',
  AutomationSelectorData
>;

/** Closes the selector after the reset. */
export const AutomationResetSelector = 'Automation Reset' as PeopleSelectorHandle<
  'Automation Reset',
  'reset',
  AutomationSelectorData
>;
