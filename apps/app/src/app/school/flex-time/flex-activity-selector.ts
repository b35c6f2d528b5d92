import type { PeopleSelectorHandle } from '#app/shared/people-selector/people-selector-handle.ts';

/** What the selector needs to know of an activity in its period. `FlexActivityAssignService` gathers it. */
export interface FlexActivityData {
  readonly flexTimeActivityId: number;
  readonly flexTimePeriodId: number;
  readonly checkinReasonId: number;
  readonly flexTimeActivityName: string;
  readonly showProfilePicture: boolean;
  /** False leaves only the check-in: the user may not change the registrations, or no longer. */
  readonly canOverride: boolean;
  /** Goes with each check-in. */
  readonly note?: string;
}

export const FlexActivitySelector = 'FlexTime Activity' as PeopleSelectorHandle<
  'FlexTime Activity',
  'assign' | 'register' | 'remove' | 'checkin',
  FlexActivityData
>;
