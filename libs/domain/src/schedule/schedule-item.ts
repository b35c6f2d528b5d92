import type { DateTime } from '#generated/common';
import type { FlexTimeActivityInstance, FlexTimePeriod, Registration } from '#generated/flex_time';
import type { ValueOf } from '../type/value-of.ts';

export const ScheduleItemType = { FLEX: 'FLEX', BELL: 'BELL' } as const;
export type ScheduleItemType = ValueOf<typeof ScheduleItemType>;

/** One entry in the schedule of a student. */
export interface ScheduleItem {
  /** The activity where the student is registered, else its instance. */
  readonly id: number | undefined;
  readonly name: string;
  readonly period: string;
  readonly term: string;
  readonly date: DateTime | undefined;
  readonly startTime: string;
  readonly endTime: string;
  readonly teachers: readonly string[];
  readonly location: string | undefined;
  readonly showProfilePicture: boolean;
  readonly checkinReasonId: number | undefined;
  readonly type: ScheduleItemType;
}

export function flexRegistrationToScheduleItem({ registration }: Registration): ScheduleItem {
  const instance = registration.value;
  const teacher = instance?.activity?.createdByPerson?.name;
  return {
    ...flexToScheduleItem(instance?.period, instance),
    id: instance?.activity?.id,
    teachers: teacher ? [teacher] : [],
  };
}

export function flexPeriodToScheduleItem(period: FlexTimePeriod): ScheduleItem {
  return flexToScheduleItem(period, period.activityInstances[0]);
}

function flexToScheduleItem(
  period: FlexTimePeriod | undefined,
  instance: FlexTimeActivityInstance | undefined,
): ScheduleItem {
  return {
    id: instance?.id,
    name: instance?.activity?.name ?? '',
    period: period?.title ?? '',
    term: '',
    date: period?.date,
    startTime: period?.startTime ?? '',
    endTime: period?.endTime ?? '',
    teachers: [],
    location: instance?.activity?.location,
    showProfilePicture: instance?.activity?.showStudentPhotoOnCheckin ?? false,
    checkinReasonId: instance?.checkinReasonId,
    type: ScheduleItemType.FLEX,
  };
}
