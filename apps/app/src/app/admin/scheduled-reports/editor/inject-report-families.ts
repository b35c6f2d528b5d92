import { Injector, computed, inject, resource, runInInjectionContext } from '@angular/core';
import { type ReportCategory, ScheduledReportType, reportTypeToCategory } from '#domain/report';
import { REPORT_FAMILIES, type ReportFamily } from '../report-families.ts';
import { REPORT_TYPES } from '../report-types.ts';

/** The types of reports on offer, and the filters of the one that is chosen. */
export function injectReportFamilies(chosen: () => ScheduledReportType) {
  const injector = inject(Injector);
  const loadRegistry = inject(REPORT_FAMILIES);
  const registry = resource({ loader: loadRegistry });

  const created = new Map<ReportCategory, Promise<ReportFamily>>();
  async function create(category: ReportCategory): Promise<ReportFamily> {
    const load = (await loadRegistry())[category];
    if (!load) throw new Error(`No feature has reports of the category ${category}`);
    return runInInjectionContext(injector, await load());
  }
  /** Each family is created once, and forgotten when that failed. */
  function familyOf(type: ScheduledReportType): Promise<ReportFamily> {
    const category = reportTypeToCategory(type);
    const family = created.get(category) ?? create(category);
    created.set(category, family);
    return family.catch((error: unknown) => {
      created.delete(category);
      throw error;
    });
  }

  const category = computed(() => reportTypeToCategory(chosen()));
  return {
    familyOf,
    family: resource({
      params: () => ({ category: category() }),
      loader: () => familyOf(chosen()),
    }),
    typeOptions: computed(() => {
      const families = registry.hasValue() ? registry.value() : {};
      return Object.values(ScheduledReportType)
        .filter(type => families[reportTypeToCategory(type)])
        .map(type => ({ label: REPORT_TYPES[type].label, value: type }));
    }),
  };
}
