import { Injector, type Provider, inject } from '@angular/core';
import { Permission } from '#domain/role';
import { DATE_RANGE_PRESETS, type DateRangePresetSource } from '#ui/source';
import { PermissionsService } from '#app/session';

/** Feeds the date range pickers. The first of them loads the service, and its buttons the overlays. */
export const provideDatePresets = (): Provider => ({
  provide: DATE_RANGE_PRESETS,
  useFactory: (): DateRangePresetSource => {
    const injector = inject(Injector);
    const permissions = inject(PermissionsService);
    const mayManage = () => permissions.hasPermission(Permission.DATE_RANGE_PRESETS_MANAGE);
    const overlays = async () =>
      injector.get((await import('./date-presets-overlays.ts')).DatePresetsOverlays);
    return {
      load: async () => {
        const { DateRangePresetsService } = await import('./date-range-presets-service.ts');
        return injector.get(DateRangePresetsService).fetchPresets({ onlyActive: true });
      },
      get add() {
        return mayManage() ? async () => (await overlays()).add() : undefined;
      },
      get manage() {
        return mayManage() ? async () => (await overlays()).manage() : undefined;
      },
    };
  },
});
