import { Injector, type Provider, inject } from '@angular/core';
import { DATE_RANGE_PRESETS } from '#ui/source/date-range-presets.ts';

/** Feeds the date range pickers. The first of them loads the code. */
export const provideDatePresets = (): Provider => ({
  provide: DATE_RANGE_PRESETS,
  useFactory:
    (injector = inject(Injector)) =>
    async () =>
      injector.get((await import('./date-presets-source.ts')).DatePresetsSource),
});
