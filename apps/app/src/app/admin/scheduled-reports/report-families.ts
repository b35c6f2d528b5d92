import { InjectionToken, type Signal, signal } from '@angular/core';
import type { ReportCategory } from '#domain/report/report-category.ts';
import type { FilterField } from '#ui/filter/filter-field.ts';

/** What the reports of a feature can be filtered by. */
export interface ReportFamily {
  /** Under the keys of the feature's filter, and `PEOPLE_FILTER`. */
  readonly fields: Signal<Readonly<Record<string, FilterField>>>;
  /** What is looked up for a new report of this type. */
  readonly initialFilter?: (type: string) => Promise<object>;
}

/** Loads a function that creates the family where `inject` may be called. */
export type ReportFamilies = Partial<Record<ReportCategory, () => Promise<() => ReportFamily>>>;

/** The wiring sets it. Reports of a family that is missing can't be scheduled. */
export const REPORT_FAMILIES = new InjectionToken('REPORT_FAMILIES', {
  providedIn: 'root',
  factory: () => signal<(() => Promise<ReportFamilies>) | undefined>(undefined),
});
