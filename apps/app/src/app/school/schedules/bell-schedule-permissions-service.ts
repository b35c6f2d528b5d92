/*
 * Combines a config flag, two settings and a permission into two computed signals. The second
 * builds on the first: the setting for teachers and students is enough alone, even with the flag
 * off, while otherwise bell schedules must be enabled and the user must hold
 * `SORLA_ACCOUNT_MANAGE`.
 */
import { Service, computed, inject } from '@angular/core';
import { Permission } from '#domain/role/permission.ts';
import { AppConfigService } from '#app/core/config/app-config-service.ts';
import { PermissionsService } from '#app/session/permissions-service.ts';
import { SorlaFacade } from '#app/session/sorla-facade.ts';

/** Whether bell schedules are used. The values follow the Sorla's settings. */
@Service()
export class BellSchedulePermissionsService {
  private readonly config = inject(AppConfigService);
  private readonly permissions = inject(PermissionsService);
  private readonly sorla = inject(SorlaFacade);

  /**
   * Both the config flag and the Sorla's own setting must be on.
   */
  readonly isBellScheduleEnabled = computed(
    () =>
      this.config.getValue('bellScheduleEnabled') && this.sorla.getSetting('BELL_SCHEDULE_ENABLE'),
  );

  /** Whether the signed-in user sees periods and their times. */
  readonly isBellScheduleEnabledForCurrentUser = computed(
    () =>
      this.sorla.getSetting('BELL_SCHEDULE_ENABLE_FOR_TEACHERS_STUDENTS') ||
      (this.isBellScheduleEnabled() &&
        this.permissions.hasPermission(Permission.SORLA_ACCOUNT_MANAGE)),
  );
}
