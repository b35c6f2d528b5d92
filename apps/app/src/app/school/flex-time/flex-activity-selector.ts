import type { PeopleSelectorHandle } from '#app/shared/people-selector/people-selector-handle.ts';

/**
 * The data about an activity in its period that the selector needs. `FlexActivityAssignService`
 * creates it.
 */
export interface FlexActivityData {
  readonly flexTimeActivityId: number;
  readonly flexTimePeriodId: number;
  readonly checkinReasonId: number;
  readonly flexTimeActivityName: string;
  readonly showProfilePicture: boolean;
  /**
   * If false, only checking in is possible, because the user may not change registrations or the
   * deadline has passed.
   */
  readonly canOverride: boolean;
  /** Added to each check-in. */
  readonly note?: string;
}

export const FlexActivitySelector = 'FlexTime Activity' as PeopleSelectorHandle<
  'FlexTime Activity',
  'assign' | 'register' | 'remove' | 'checkin',
  FlexActivityData
>;
