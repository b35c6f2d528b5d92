import type { PeopleSelectorHandle } from '#app/shared/people-selector/people-selector-handle.ts';

/** What is assigned. It travels in the page data, so a reloaded selector still has it. */
export interface BehaviorAssignPayload {
  readonly type: 'praise' | 'guidance' | 'consequence';
  readonly typeId: number;
  readonly note: string;
  /** Milliseconds since the epoch. */
  readonly completeBy?: number | undefined;
}

export const BehaviorSelector = 'Behavior' as PeopleSelectorHandle<
  'Behavior',
  'assign',
  BehaviorAssignPayload
>;
