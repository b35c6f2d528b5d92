import { Injector, type Provider, inject } from '@angular/core';
import { DATE_RANGE_PRESETS } from '#ui/source/date-range-presets.ts';

/** Provides the presets for the date range pickers. The code loads with the first picker. */
export const provideDatePresets = (): Provider => ({
  provide: DATE_RANGE_PRESETS,
  useFactory:
    (injector = inject(Injector)) =>
    async () =>
      injector.get((await import('./date-presets-source.ts')).DatePresetsSource),
});
