import { Permission } from '../role/permission.ts';

const { ADMINISTER_STUDENT_ID, VIEW_PROFILE, VIEW_STUDENT_ID_DASHBOARD } = Permission;

/** One permission of each list is enough. Everybody may see their own ID. */
export const StudentIdRights = {
  LIST: [ADMINISTER_STUDENT_ID, VIEW_STUDENT_ID_DASHBOARD],
  VIEW_OTHERS: [VIEW_PROFILE, ADMINISTER_STUDENT_ID, VIEW_STUDENT_ID_DASHBOARD],
} as const;

/** The largest photo of a bulk upload. */
export const MAX_BULK_PHOTO_BYTES = 1024 * 1024;
