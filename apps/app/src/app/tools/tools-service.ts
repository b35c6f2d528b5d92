import { Service, computed, inject } from '@angular/core';
import { Permission } from '#domain/role';
import { PermissionsService } from '#app/session';

export type ToolType = 'admin' | 'teacher' | 'student' | 'parent';

/** The first permission that a person holds decides. */
const TOOL_TYPES: readonly (readonly [Permission, ToolType])[] = [
  [Permission.ADMIN_TOOLS, 'admin'],
  [Permission.TEACHER_TOOLS, 'teacher'],
  [Permission.STUDENT_TOOLS, 'student'],
  [Permission.IS_PARENT, 'parent'],
];

/** Whose tools the signed-in person gets. */
@Service()
export class ToolsService {
  private readonly permissions = inject(PermissionsService);

  readonly toolType = computed(
    () => TOOL_TYPES.find(([permission]) => this.permissions.hasPermission(permission))?.[1],
  );
}
