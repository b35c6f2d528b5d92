import type { PeopleSelectorHandle } from '#app/shared/people-selector/people-selector-handle.ts';

/** The assignment. It is part of the page data, so it survives a reload of the selector. */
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
