import { DestroyRef, Service, computed, inject } from '@angular/core';
import { takeUntilDestroyed, toObservable, toSignal } from '@angular/core/rxjs-interop';
import { ActivatedRoute, NavigationEnd, type Params, Router } from '@angular/router';
import { endOfDay } from 'date-fns';
import { Subject, distinctUntilChanged, filter, map, merge, startWith } from 'rxjs';
import { AnalyticsService } from '#app/core/analytics/analytics-service.ts';
import {
  REPORT_NAVIGATION_EXTRAS,
  type ReportDateRange,
  ReportQueryParam,
  dateRangeToQueryParams,
  defaultReportRange,
  queryParamsToDateRange,
} from '#domain/report/report-date-range.ts';
import { splitIssuedToAndBy } from '#domain/report/split-issued-to-and-by.ts';
import { SorlaRoleType } from '#domain/role/sorla-role-type.ts';
import type { FilterValues, FiltersFormData } from '#ui/filter/filter-field.ts';
import { toPeople } from '#ui/filter/filter-people.ts';
import { injectToday } from '#ui/time/inject-today.ts';
import { type AnyFilter, PEOPLE_FILTER, REPORT_PAGE } from './report-page-config.ts';

/**
 * Knows which report is shown, and connects the URL and the page's controls with the feature's
 * filter.
 */
@Service({ autoProvided: false })
export class ReportPageService {
  private readonly analytics = inject(AnalyticsService);
  private readonly route = inject(ActivatedRoute);
  private readonly router = inject(Router);

  readonly config = inject(REPORT_PAGE);
  readonly reports = this.config.service();
  private readonly fields = this.config.fields();
  private readonly urlFilters = this.config.urlFilters ?? {};

  /** Emits the filters that the user applies in the form, but not those from a link. */
  readonly chosenFilters$ = new Subject<FilterValues>();

  private readonly today = injectToday();
  /**
   * The dates that apply while the URL contains none: those of the last visit, or of the page that
   * led here. Undefined for the defaults, which follow the current day.
   */
  private earlierDates: ReportDateRange | undefined;

  private readonly navigated$ = this.router.events.pipe(
    filter(event => event instanceof NavigationEnd),
    startWith(undefined),
  );
  readonly report = toSignal(this.navigated$.pipe(map(() => this.reportOfRoute())), {
    requireSync: true,
  });

  readonly filtersForm = computed<FiltersFormData>(() => {
    const fields = this.fields();
    const applied = this.reports.filter();
    const entries = (this.report().filters ?? Object.keys(fields)).flatMap(key => {
      const field = fields[key];
      const value = key === PEOPLE_FILTER ? peopleOf(applied) : applied[key];
      return field ? [[key, { ...field, value }] as const] : [];
    });
    return Object.fromEntries(entries);
  });

  constructor() {
    const dates = this.reports.filter();
    const isDefault = isSameRange(dates, defaultReportRange(this.today()));
    // Dates in the URL apply only while it contains them, so that Back restores the previous ones.
    if (!isDefault && !hasDates(this.route.snapshot.queryParams)) this.earlierDates = dates;
    this.followDatesOfUrl();
    this.followFiltersOfUrl();
    // Nobody has chosen the default day of a report of one day, so the next visit must not keep it.
    inject(DestroyRef).onDestroy(() => {
      if (this.isOfOneDay() && this.hasDefaultDates(this.route.snapshot.queryParams)) {
        this.applyDates(undefined);
      }
    });
  }

  openReport(type: unknown): void {
    void this.router.navigate([type], { relativeTo: this.route, queryParamsHandling: 'preserve' });
  }

  /** The URL holds the dates, so that a reload keeps them and Back restores the previous ones. */
  setDates(range: Partial<ReportDateRange>): void {
    void this.router.navigate([], {
      ...REPORT_NAVIGATION_EXTRAS,
      queryParams: dateRangeToQueryParams(range),
      queryParamsHandling: 'merge',
    });
  }

  updateFilters(values: FilterValues): void {
    const { [PEOPLE_FILTER]: people, ...others } = values;
    const { type } = this.report();
    const split = PEOPLE_FILTER in values ? splitIssuedToAndBy(toPeople(people), type) : {};
    const inUrl: Record<string, string | null> = {};
    for (const [key, value] of Object.entries({ ...others, ...split })) {
      const parameter = this.urlFilters[key];
      if (parameter) inUrl[parameter] = toParameter(value);
      else this.reports.setFilter(key, value);
    }
    this.reports.applyFilter();
    this.chosenFilters$.next(values);
    if (Object.keys(inUrl).length) {
      void this.router.navigate([], { queryParams: inUrl, queryParamsHandling: 'merge' });
    }
    this.analytics.sendManagerReport({ managerType: this.config.managerType, reportType: type });
  }

  /** Restores the initial filter with its dates. */
  resetFilters(): void {
    this.reports.clearFilter();
    this.earlierDates = undefined;
    this.applyDates(this.datesOf({}));
    const { START_DATE, END_DATE } = ReportQueryParam;
    const parameters = [START_DATE, END_DATE, ...Object.values(this.urlFilters)];
    void this.router.navigate([], {
      queryParams: Object.fromEntries(parameters.map(name => [name!, null] as const)),
      queryParamsHandling: 'merge',
    });
  }

  private followFiltersOfUrl(): void {
    const entries = Object.entries(this.urlFilters);
    if (!entries.length) return;
    this.navigated$
      .pipe(
        map(() => this.route.snapshot.queryParams),
        distinctUntilChanged((a, b) => entries.every(([, name]) => a[name!] === b[name!])),
        takeUntilDestroyed(),
      )
      .subscribe(query => {
        for (const [key, name] of entries) this.reports.setFilter(key, fromParameter(query[name!]));
        this.reports.applyFilter();
      });
  }

  private reportOfRoute() {
    const { reports } = this.config;
    const path = this.route.snapshot.firstChild?.routeConfig?.path;
    return reports.find(({ type }) => type === path) ?? reports[0]!;
  }

  private followDatesOfUrl(): void {
    merge(this.navigated$, toObservable(this.today))
      .pipe(
        map(() => this.datesOf(this.route.snapshot.queryParams)),
        distinctUntilChanged(isSameRange),
        takeUntilDestroyed(),
      )
      .subscribe(range => this.applyDates(range));
  }

  private isOfOneDay(): boolean {
    return this.reportOfRoute().dates === 'day';
  }

  private hasDefaultDates(query: Params): boolean {
    return !this.earlierDates && !hasDates(query);
  }

  /** Returns undefined for the filter's own dates. */
  private datesOf(query: Params): ReportDateRange | undefined {
    const isOfOneDay = this.isOfOneDay();
    if (this.hasDefaultDates(query)) {
      return isOfOneDay ? { startDate: this.today(), endDate: endOfDay(this.today()) } : undefined;
    }
    const range = queryParamsToDateRange(query, this.earlierDates ?? defaultReportRange());
    const isOneDay = isOfOneDay || range.endDate < range.startDate;
    return isOneDay ? { ...range, endDate: endOfDay(range.startDate) } : range;
  }

  private applyDates(range: ReportDateRange | undefined): void {
    this.reports.setFilter('startDate', range?.startDate);
    this.reports.setAndApplyFilter('endDate', range?.endDate);
  }
}

/** People are represented by their hashes. `null` removes an empty filter from the URL. */
function toParameter(value: unknown): string | null {
  const values = Array.isArray(value) ? value : [value ?? []].flat();
  const isPeople = values.some(one => typeof one === 'object');
  const given = isPeople ? toPeople(values).map(({ hash }) => hash) : values;
  return given.length ? JSON.stringify(given) : null;
}

function fromParameter(text: unknown): readonly unknown[] {
  try {
    const values: unknown = JSON.parse(String(text));
    return Array.isArray(values) ? values : [];
  } catch {
    return [];
  }
}

const hasDates = (query: Params) =>
  !!(query[ReportQueryParam.START_DATE] || query[ReportQueryParam.END_DATE]);

const isSameRange = (a?: ReportDateRange, b?: ReportDateRange) =>
  a?.startDate.getTime() === b?.startDate.getTime() &&
  a?.endDate.getTime() === b?.endDate.getTime();

/** A recipient from a table row may have no role type, but must stay a recipient. */
function peopleOf(applied: AnyFilter) {
  const recipients = toPeople(applied['issuedTo']).map(person =>
    person.role in SorlaRoleType ? person : { ...person, role: SorlaRoleType.STUDENT },
  );
  return [...recipients, ...toPeople(applied['issuedBy'])];
}
