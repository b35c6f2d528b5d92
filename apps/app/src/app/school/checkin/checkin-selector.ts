/*
 * Declares what travels from the assigner to the people selector: the direction and note that the
 * user enters, and the reason added on handover.
 */
import type { PeopleSelectorHandle } from '#app/shared/people-selector/people-selector-handle.ts';
import type { CheckinReason } from '#generated/checkin';

export interface CheckinAssignPayload {
  readonly type: 'checkin' | 'checkout';
  readonly note: string;
}

/**
 * At run time this is just a string. Its type ties the page name and data to the handle, so the
 * compiler checks both the handover and the form against it.
 */
export const CheckinSelector = 'Check In' as PeopleSelectorHandle<
  'Check In',
  'add',
  CheckinAssignPayload & {
    readonly reason: Pick<CheckinReason, 'id' | 'name' | 'enableStudentPhoto'>;
  }
>;
