import type { ScheduleItem } from '#domain/schedule/schedule-item.ts';
import type { StudentSection } from '#generated/student_schedule';
import type { GroupedSelectOption } from '#ui/grouped-select/grouped-select-option.ts';
import type { MyClassList } from './state/my-class-types.ts';

/**
 * Converts an entry of a teacher's schedule into a list for My Class. A class has the ID of its
 * user list.
 */
export function scheduleItemToList(item: ScheduleItem | StudentSection): MyClassList {
  const { name: label, id: value = 0 } = item;
  if (!('checkinReasonId' in item)) return { value, label, category: { value: 'all' } };
  const { checkinReasonId = 0, showProfilePicture, startTime } = item;
  return {
    value,
    label,
    data: {
      checkinReasonId,
      activity: { name: label, showStudentPhotoOnCheckin: showProfilePicture },
      period: { startTime },
    },
    category: { value: 'todaysFlexActivitiesMine' },
  };
}

export const homeroomToList = ({ value, label }: GroupedSelectOption<number>): MyClassList => ({
  value,
  label,
  category: { value: 'homeroom' },
});
