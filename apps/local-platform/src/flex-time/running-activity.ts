/*
 * Finds the flex activity a student is in at a given moment and turns it into an entry of their
 * schedule. It goes through the periods in progress, stops at the first one in which the student
 * is registered, and follows that registration to its instance and activity.
 */
import { create } from '@bufbuild/protobuf';
import { isPeriodInProgress } from '#domain/flex-time/flex-period.ts';
import { ScheduleItemType } from '#domain/schedule/schedule-item.ts';
import { type StudentSection, StudentSectionSchema } from '#generated/student_schedule';
import { clock } from '../clock.ts';
import { displayNameOf } from '../people/person-view.ts';
import type { School } from '../school.ts';
import { sorlaSettings } from '../sorla/sorla-settings.ts';
import { flexStore, registrationsIn } from './flex-store.ts';

/** Returns the activity in which a student is registered at this time, unless FlexTime is off. */
export function runningActivity(
  school: School,
  personHash: string,
  at = clock.now(),
): StudentSection | undefined {
  if (!sorlaSettings(school).featureToggle.flexTimeEnabled) return undefined;
  const { activities, instances, periods } = flexStore(school);
  for (const period of periods.values()) {
    if (!isPeriodInProgress(period, at)) continue;
    const registration = registrationsIn(school, period.id).get(personHash);
    // The search goes on, because another period in progress at the same time may have the
    // registration.
    if (!registration) continue;
    const { activityId } = instances.get(registration.instanceId)!;
    const { name, location, createdByPerson } = activities.get(activityId)!;
    const teacher = school.people.get(createdByPerson?.hash ?? '');
    // The `id` is that of the activity, not of the instance, so the same activity has the same id
    // in every period. The teachers stay empty if its creator isn't among the school's people.
    return create(StudentSectionSchema, {
      id: activityId,
      name,
      location,
      teachers: teacher ? [displayNameOf(teacher)] : [],
      period: period.title,
      date: period.date!,
      startTime: period.startTime,
      endTime: period.endTime,
      type: ScheduleItemType.FLEX,
    });
  }
  return undefined;
}
