import { Pipe, type PipeTransform } from '@angular/core';
import type { FlexTimeActivity } from '#generated/flex_time';

/** The names of those who teach an activity beside its main teacher; null without any. */
@Pipe({ name: 'additionalTeachers' })
export class AdditionalTeachersPipe implements PipeTransform {
  transform(activity: FlexTimeActivity | undefined): string | null {
    const others = activity?.teacherList?.members.filter(
      ({ hash }) => hash !== activity.createdByPerson?.hash,
    );
    return others?.map(one => `${one.firstName} ${one.lastName}`).join(', ') || null;
  }
}
