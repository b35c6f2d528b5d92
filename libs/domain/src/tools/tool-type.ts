import { Permission } from '../role/permission.ts';

export type ToolType = 'admin' | 'teacher' | 'student' | 'parent';

/** The first permission that a person holds decides. */
const TOOL_TYPES: readonly (readonly [Permission, ToolType])[] = [
  [Permission.ADMIN_TOOLS, 'admin'],
  [Permission.TEACHER_TOOLS, 'teacher'],
  [Permission.STUDENT_TOOLS, 'student'],
  [Permission.IS_PARENT, 'parent'],
];

/** Whose tools somebody with these permissions gets. */
export const toolTypeOf = (has: (permission: Permission) => boolean): ToolType | undefined =>
  TOOL_TYPES.find(([permission]) => has(permission))?.[1];
