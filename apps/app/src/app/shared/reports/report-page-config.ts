import { InjectionToken, type Signal, type Type } from '@angular/core';
import type { ReportDateRange } from '#domain/report/report-date-range.ts';
import type { ReportType } from '#domain/report/report-type.ts';
import type { FilterField } from '#ui/filter/filter-field.ts';
import type { ReportTable } from '#ui/report/create-report-table.ts';
import type { ToggleGroupOption } from '#ui/toggle-group/toggle-group-component.ts';
import type { ReportService } from './create-report-service.ts';

/**
 * The key of the search field that sets both `issuedTo` and `issuedBy`, depending on each person's
 * role.
 */
export const PEOPLE_FILTER = 'people';

type FilterKey<F> = (keyof F & string) | typeof PEOPLE_FILTER;

/** The filter fields of a feature, each under the key of the filter that it sets. */
export type ReportFilterFields<F> = Partial<Record<FilterKey<F>, FilterField>>;

/** Options that are always visible below the report select, such as "Student created". */
export interface ReportToggle<F> {
  readonly key: keyof F;
  readonly label: string;
  readonly options: readonly ToggleGroupOption[];
  readonly isDisabled?: (filter: F) => boolean;
}

/** A table and the function that archives its rows. Without `archive`, rows can't be selected. */
// eslint-disable-next-line @typescript-eslint/no-explicit-any -- the page shows tables of any row
export type ReportTableView<Row = any> = ReportTable<Row> & {
  readonly archive?: ((rows: readonly Row[]) => Promise<unknown>) | undefined;
};

interface ReportBase<F> {
  /** Also the last segment of the report's URL. */
  readonly type: ReportType;
  readonly label: string;
  /** The route's title. Defaults to the label. */
  readonly title?: string;
  /** Defaults to a range. */
  readonly dates?: 'range' | 'day' | 'none';
  /** The fields in the filters form. Defaults to all. */
  readonly filters?: readonly FilterKey<F>[];
  readonly toggle?: ReportToggle<F>;
  /** False while a required filter is missing. Defaults to true. */
  readonly canExport?: (filter: F) => boolean;
  /** The report to export, if it depends on a filter. Defaults to `type`. */
  readonly exportType?: (filter: F) => ReportType;
}

export type ReportDefinition<F> = ReportBase<F> &
  (
    | { /** May call `inject`. */ readonly table: () => ReportTableView }
    | {
        /**
         * A report with its own screen. If the screen has a public `table`, that gets the column
         * settings.
         */
        readonly loadComponent: () => Promise<Type<unknown>>;
      }
  );

/** The configuration of a feature's report page. Its functions may call `inject`. */
export interface ReportPageConfig<F extends object> {
  /** Names the feature in analytics. */
  readonly managerType: string;
  readonly service: () => ReportService<F>;
  readonly fields: () => Signal<ReportFilterFields<F>>;
  /**
   * The filters that the URL contains beside the dates, with the names of their parameters. Other
   * pages can link to a filtered report with them. A filter that is missing from the URL isn't set.
   */
  readonly urlFilters?: Partial<Record<keyof F & string, string>>;
  /** In the order of the select. The first one opens by default. */
  readonly reports: readonly ReportDefinition<F>[];
  /** Shown when an export starts. */
  readonly exportNotice?: string;
}

/** The type under which the page handles the filters of all features. */
export type AnyFilter = Readonly<Record<string, unknown>> & Partial<ReportDateRange>;

export const REPORT_PAGE = new InjectionToken<ReportPageConfig<AnyFilter>>('REPORT_PAGE');
