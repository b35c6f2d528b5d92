import { Permission } from '#domain/role/permission.ts';
import type { AccessRestrictions } from '#app/session/access-restrictions.ts';

/** The conditions for the schedule tab and widget, in a person's own tools and in a profile. */
export const STUDENT_SCHEDULE_ACCESS: AccessRestrictions = {
  settings: { only: ['STUDENT_SCHEDULE_ENABLE'] },
  permissions: { only: [Permission.STUDENT_SCHEDULE_VIEW] },
};
