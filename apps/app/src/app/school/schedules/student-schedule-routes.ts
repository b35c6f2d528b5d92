import { Permission } from '#domain/role/permission.ts';
import type { AccessRestrictions } from '#app/session/access-restrictions.ts';

/** Who gets the schedule tab and the widget, in their own tools and in a profile. */
export const STUDENT_SCHEDULE_ACCESS: AccessRestrictions = {
  settings: { only: ['STUDENT_SCHEDULE_ENABLE'] },
  permissions: { only: [Permission.STUDENT_SCHEDULE_VIEW] },
};
