import { Injector, computed, inject, resource, runInInjectionContext } from '@angular/core';
import { type ReportCategory, reportTypeToCategory } from '#domain/report/report-category.ts';
import { ScheduledReportType } from '#domain/report/scheduled-report-type.ts';
import { isTypeInUse } from '#domain/sorla/is-type-in-use.ts';
import { SorlaFacade } from '#app/session/sorla-facade.ts';
import { REPORT_FAMILIES, type ReportFamily } from '../report-families.ts';
import { REPORT_TYPES } from '../report-types.ts';

/** The available types of reports, and the filters of the selected one. */
export function injectReportFamilies(chosen: () => ScheduledReportType) {
  const injector = inject(Injector);
  const sorla = inject(SorlaFacade);
  const isInUse = (type: string) => isTypeInUse(type, key => sorla.getModuleEnabled(key));
  const registry = resource({
    params: inject(REPORT_FAMILIES),
    loader: ({ params: load }) => load(),
  });
  const families = computed(() => (registry.hasValue() ? registry.value() : undefined));

  const created = new Map<ReportCategory, Promise<ReportFamily>>();
  async function create(category: ReportCategory): Promise<ReportFamily> {
    const load = families()?.[category];
    if (!load) throw new Error(`No feature has reports of the category ${category}`);
    return runInInjectionContext(injector, await load());
  }
  /** Each family is created once. After a failure it is created again. */
  function familyOf(category: ReportCategory): Promise<ReportFamily> {
    const family = created.get(category) ?? create(category);
    created.set(category, family);
    return family.catch((error: unknown) => {
      created.delete(category);
      throw error;
    });
  }

  return {
    registry,
    family: resource({
      params: () => (families() ? reportTypeToCategory(chosen()) : undefined),
      loader: ({ params: category }) => familyOf(category),
    }),
    /** Returns the filter with which a new report of this type starts. */
    initialFilter: async (type: ScheduledReportType): Promise<object | undefined> =>
      (await familyOf(reportTypeToCategory(type))).initialFilter?.(type),
    firstType: () => Object.values(ScheduledReportType).find(isInUse),
    typeOptions: computed(() =>
      Object.values(ScheduledReportType)
        .filter(type => families()?.[reportTypeToCategory(type)] && isInUse(type))
        .map(type => ({ label: REPORT_TYPES[type].label, value: type })),
    ),
  };
}
