import { Service, computed, inject } from '@angular/core';
import { toolTypeOf } from '#domain/tools';
import { PermissionsService } from '#app/session';

/** Whose tools the signed-in person gets. */
@Service()
export class ToolsService {
  private readonly permissions = inject(PermissionsService);

  readonly toolType = computed(() =>
    toolTypeOf(permission => this.permissions.hasPermission(permission)),
  );
}
