import { Pipe, type PipeTransform } from '@angular/core';
import type { FlexTimeActivity } from '#generated/flex_time';

/** Returns the names of an activity's teachers except the main one, or null if there are none. */
@Pipe({ name: 'additionalTeachers' })
export class AdditionalTeachersPipe implements PipeTransform {
  transform(activity: FlexTimeActivity | undefined): string | null {
    const others = activity?.teacherList?.members.filter(
      ({ hash }) => hash !== activity.createdByPerson?.hash,
    );
    return others?.map(one => `${one.firstName} ${one.lastName}`).join(', ') || null;
  }
}
