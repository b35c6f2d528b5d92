/*
 * Connects the date range pickers to the presets of the current Sorla. Loading goes straight to
 * the presets service, while adding and managing fetch the code of their overlays on first use.
 * Both of these actions are undefined for a user without the permission to manage presets, so a
 * picker can tell from their absence that it has nothing to offer.
 */
import { Injector, Service, inject } from '@angular/core';
import { lastValueFrom } from 'rxjs';
import { Permission } from '#domain/role/permission.ts';
import type { DateRangePresetRecord } from '#ui/date-range/date-preset-utils.ts';
import { ModalOverlayService } from '#ui/overlay/modal-overlay-service.ts';
import type { DateRangePresetSource } from '#ui/source/date-range-presets.ts';
import { PermissionsService } from '#app/session/permissions-service.ts';
import { DateRangePresetsService } from './date-range-presets-service.ts';

/** The presets for the date range pickers of the current Sorla. The editors load on demand. */
@Service()
export class DatePresetsSource implements DateRangePresetSource {
  private readonly injector = inject(Injector);
  private readonly overlays = inject(ModalOverlayService);
  private readonly permissions = inject(PermissionsService);
  private readonly service = inject(DateRangePresetsService);

  load(): Promise<DateRangePresetRecord[]> {
    return this.service.fetchPresets({ onlyActive: true });
  }

  /**
   * The permission is checked on each access, so the answer follows the current rights. The arrow
   * function keeps `this` when the picker calls it on its own.
   */
  get add() {
    return this.mayManage() ? () => this.openEditor() : undefined;
  }

  get manage() {
    return this.mayManage() ? () => this.openList() : undefined;
  }

  private mayManage(): boolean {
    return this.permissions.hasPermission(Permission.DATE_RANGE_PRESETS_MANAGE);
  }

  private async openEditor(): Promise<DateRangePresetRecord | undefined> {
    const { DatePresetsEditModalService } = await import('./date-presets-edit-modal-service.ts');
    // `inject` no longer works after an await, so the service comes from the injector that was
    // stored earlier.
    const change = await this.injector.get(DatePresetsEditModalService).openEditModal();
    return change?.action === 'create' ? change.data : undefined;
  }

  private async openList(): Promise<void> {
    const { DatePresetsListComponent } = await import('./date-presets-list-component.ts');
    const { afterClosed } = this.overlays.open(DatePresetsListComponent);
    await lastValueFrom(afterClosed, { defaultValue: undefined });
  }
}
