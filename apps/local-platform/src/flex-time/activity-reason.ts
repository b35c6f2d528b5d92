import { CheckinReasonType } from '#domain/checkin/checkin-rules.ts';
import type { FlexTimeActivity } from '#generated/flex_time';
import { reasons, saveReason } from '../checkin/reasons.ts';
import type { School } from '../school.ts';

/** Large enough to avoid the IDs of the reasons that managers create. */
const FIRST_REASON_ID = 10_000_000;

export const reasonIdOf = (instanceId: number): number => FIRST_REASON_ID + instanceId;

/** Creates or updates the check-in reason of an activity in one period. */
export function saveActivityReason(school: School, id: number, activity: FlexTimeActivity): void {
  saveReason(school, {
    id,
    name: activity.name,
    icon: 'sl-flextime-menu',
    checkinReasonType: CheckinReasonType.FLEX_TIME,
    active: true,
    pointReward: activity.points,
    selfCheckIn: activity.enableSelfCheckin,
    enableStudentPhoto: activity.showStudentPhotoOnCheckin,
  });
}

export const deleteActivityReason = (school: School, id: number) =>
  reasons(school).deletedIds.add(id);
