import { inject } from '@angular/core';
import { Permission } from '#domain/role/permission.ts';
import { ModuleToggleKey } from '#domain/sorla/module-toggle-key.ts';
import { PermissionsService } from '#app/session/permissions-service.ts';
import { SorlaFacade } from '#app/session/sorla-facade.ts';

/** Whether the user sees Home. Call it in an injection context. */
export const hasFeed = (): boolean =>
  inject(SorlaFacade).getModuleEnabled(ModuleToggleKey.COMMUNITY_ENABLED) &&
  inject(PermissionsService).hasPermission(Permission.CONTENT_COMMENTS_VIEW);
