import { InjectionToken, type Signal, signal } from '@angular/core';
import type { ReportCategory } from '#domain/report/report-category.ts';
import type { FilterField } from '#ui/filter/filter-field.ts';

/** The filters for the reports of a feature. */
export interface ReportFamily {
  /** The fields, under the keys of the feature's filter and `PEOPLE_FILTER`. */
  readonly fields: Signal<Readonly<Record<string, FilterField>>>;
  /** Returns the filter with which a new report of this type starts. */
  readonly initialFilter?: (type: string) => Promise<object>;
}

/** Loads a function that creates the family. The function is called in an injection context. */
export type ReportFamilies = Partial<Record<ReportCategory, () => Promise<() => ReportFamily>>>;

/** Set at start-up. Reports whose family is missing can't be scheduled. */
export const REPORT_FAMILIES = new InjectionToken('REPORT_FAMILIES', {
  providedIn: 'root',
  factory: () => signal<(() => Promise<ReportFamilies>) | undefined>(undefined),
});
