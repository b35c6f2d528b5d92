import { computed, inject, resource } from '@angular/core';
import { BellSchedulesService } from '../bell-schedules-service.ts';
import { TermsService } from '../terms-service.ts';

/** Loads the terms and the schedules together. Both lists are empty until then. */
export function injectTimetable({ includeNoSchedule = false } = {}) {
  const schedulesService = inject(BellSchedulesService);
  const termsService = inject(TermsService);
  const source = resource({
    loader: async () => {
      const [terms, schedules] = await Promise.all([
        termsService.fetchAll(),
        includeNoSchedule ? schedulesService.fetchCalender() : schedulesService.fetchAll(),
      ]);
      return { terms, schedules };
    },
  });
  return {
    source,
    terms: computed(() => (source.hasValue() ? source.value().terms : [])),
    schedules: computed(() => (source.hasValue() ? source.value().schedules : [])),
  };
}
