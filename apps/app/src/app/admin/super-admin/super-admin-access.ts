import { Permission } from '#domain/role/permission.ts';

/** Who may open the pages and the overlays of the super administrator's area. */
export const SUPER_ADMIN_ACCESS = {
  permissions: { only: [Permission.SUPERADMIN] },
} as const;
