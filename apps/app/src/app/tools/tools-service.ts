import { Service, computed, inject } from '@angular/core';
import { toolTypeOf } from '#domain/tools/tool-type.ts';
import { PermissionsService } from '#app/session/permissions-service.ts';

/** The kind of tools that the signed-in person has. */
@Service()
export class ToolsService {
  private readonly permissions = inject(PermissionsService);

  readonly toolType = computed(() =>
    toolTypeOf(permission => this.permissions.hasPermission(permission)),
  );
}
