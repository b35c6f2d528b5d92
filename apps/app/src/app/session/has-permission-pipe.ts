import { Pipe, type PipeTransform, inject } from '@angular/core';
import { Permission } from '#domain/role/permission.ts';
import { PermissionsService } from './permissions-service.ts';

type PermissionName = keyof typeof Permission;

/**
 * For templates: `@if ('HALL_PASS_MANAGE' | hasPermission)`. A list requires all of its
 * permissions.
 */
@Pipe({ name: 'hasPermission', pure: false })
export class HasPermissionPipe implements PipeTransform {
  private readonly permissions = inject(PermissionsService);

  transform(name: PermissionName | readonly PermissionName[]): boolean {
    return [name]
      .flat()
      .every(one => one in Permission && this.permissions.hasPermission(Permission[one]));
  }
}
