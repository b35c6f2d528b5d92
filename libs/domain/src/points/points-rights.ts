import { Permission } from '../role/permission.ts';

/** One of a list's permissions is enough. Routes, buttons and calls all check these. */
export const PointsRights = {
  ALLOCATE: [Permission.POINTS_MANAGE, Permission.POINTS_ALLOCATE_ALLOWED],
  REWARDS: [Permission.POINTS_MANAGE, Permission.MANAGE_REWARDS],
} as const;
