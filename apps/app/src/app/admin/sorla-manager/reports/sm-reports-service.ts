/*
 * Holds the filters of the reports page and loads two results for them, the summary totals and the
 * graph. Edits go to `filters` and `range` and wait there until `getReportsData` copies both into
 * `applied`. The two resources read the filters only from that copy, so editing a filter sends no
 * request. The tile is different: `graphSource` reads it directly, so another tile reloads the
 * graph at once and leaves the totals alone. `totals` and `graph` pass the resources through
 * `lastLoaded`, together with a text that identifies what was asked for.
 */
import { Service, computed, inject, resource, signal } from '@angular/core';
import { ActivatedRoute } from '@angular/router';
import { endOfYesterday, startOfToday, subDays } from 'date-fns';
import { toDateTime } from '#domain/date/proto-date-converters.ts';
import {
  type ReportDateRange,
  parseReportDay,
  queryParamsToDateRange,
} from '#domain/report/report-date-range.ts';
import { ReportGroupBy, getReportGroupBy } from '#domain/report/report-group-by.ts';
import { createReportBuckets, toTimeSlot } from '#domain/report/report-buckets.ts';
import { Permission } from '#domain/role/permission.ts';
import type { ModuleToggleKey } from '#domain/sorla/module-toggle-key.ts';
import type { SorlaStatus } from '#domain/sorla/sorla-status.ts';
import { SORLA_STATUS_NUMBERS } from '#domain/sorla-directory/sorla-numbers.ts';
import { GraphGroupBy } from '#generated/common';
import { SorlaManager } from '#generated/services/sorla_manager';
import { SorlaReportType } from '#generated/sorla_report';
import { lastLoaded } from '#ui/last-loaded/last-loaded.ts';
import { grpcClient } from '#wire/client/grpc-client.ts';
import { PermissionsService } from '#app/session/permissions-service.ts';
import { SorlaFacade } from '#app/session/sorla-facade.ts';
import { SM_REPORT_TILES } from './sm-report-tiles.ts';

/**
 * Hours and days both ask for counts per date, so a range grouped by hour gets the same kind of
 * rows as one grouped by day. The full `Record` makes the compiler demand an entry when a grouping
 * is added.
 */
const WIRE_GROUPING: Record<ReportGroupBy, GraphGroupBy> = {
  [ReportGroupBy.BY_HOUR]: GraphGroupBy.DATE,
  [ReportGroupBy.BY_DAY]: GraphGroupBy.DATE,
  [ReportGroupBy.BY_WEEK]: GraphGroupBy.WEEK,
  [ReportGroupBy.BY_MONTH]: GraphGroupBy.MONTH,
};

/** The filters that select the Sorlas. A filter that is null or empty has no effect. */
const sorlaFilters = (sorlaHash: string | null) => ({
  sorlaHash,
  partner: null as string | null,
  modules: [] as ModuleToggleKey[],
  district: null as string | null,
  state: null as string | null,
  status: [] as SorlaStatus[],
});

/** The last 30 complete days. */
const defaultRange = (): ReportDateRange => ({
  startDate: subDays(startOfToday(), 30),
  endDate: endOfYesterday(),
});

/** The filters of the reports page, and the counts for the applied filters. */
@Service({ autoProvided: false })
export class SmReportsService {
  private readonly client = grpcClient(SorlaManager);
  /**
   * Read once, when the service is created. It is both the first value of the Sorla filter and the
   * value to which `clearFilters` returns for everybody but super administrators.
   */
  private readonly currentHash = inject(SorlaFacade).sorlaInfo()?.hash ?? null;

  readonly isSuperAdmin = inject(PermissionsService).hasPermission(Permission.SUPERADMIN);
  /** The filters on the page. They apply when `getReportsData` is called. */
  readonly filters = signal(sorlaFilters(this.currentHash));
  /**
   * The range can come from the query parameters of the URL, with the default range handed over
   * beside them. The snapshot is read once, so later changes of the URL do not move the range.
   */
  readonly range = signal(
    queryParamsToDateRange(inject(ActivatedRoute).snapshot.queryParams, defaultRange()),
  );
  readonly tile = signal<(typeof SM_REPORT_TILES)[number]>(SM_REPORT_TILES[0]);

  /**
   * This field must stay below `filters` and `range`, because field initializers run in order and
   * it calls both. The first load therefore starts with the initial filters, without a call of
   * `getReportsData`.
   */
  private readonly applied = signal({ ...this.filters(), ...this.range() });

  readonly totalsSource = resource({
    params: this.applied,
    loader: ({ params }) => this.client.getSorlaReportSummary(toRequest(params)),
  });
  readonly graphSource = resource({
    // The tile holds the name of a report type, and the enum lookup turns it into the value for
    // the request. Reading the tile here is what makes a change of tile reload the graph.
    params: () => ({ applied: this.applied(), type: SorlaReportType[this.tile().type] }),
    loader: async ({ params: { applied, type } }) => {
      const { startDate, endDate } = applied;
      const grouping = getReportGroupBy(startDate, endDate);
      const groupBy = WIRE_GROUPING[grouping];
      const { data } = await this.client.getSorlaReport({ ...toRequest(applied), type, groupBy });
      // The shortest interval of the counts is a day.
      const isOneDay = grouping === ReportGroupBy.BY_HOUR;
      // A range grouped by hour gets day buckets, to match the dates that `WIRE_GROUPING` requests
      // for it. Weeks and months keep the same grouping in the request and in the buckets.
      const buckets = createReportBuckets(applied, 1, isOneDay ? ReportGroupBy.BY_DAY : grouping);
      // Each row gets the time slot of its day beside its count, so that `buckets.sum` can assign
      // the count to a bucket. Labels and values then come from the same buckets.
      const rows = data.map(({ timeValue, value }) => ({
        ...toTimeSlot(parseReportDay(timeValue)),
        value,
      }));
      return { labels: buckets.labels, values: buckets.sum(rows, ({ value }) => value) };
    },
  });
  /**
   * Dates become ISO strings in the JSON, so equal filters give equal text even though `applied`
   * holds a new object after each call.
   */
  private readonly appliedText = computed(() => JSON.stringify(this.applied()));
  readonly totals = lastLoaded(this.totalsSource, this.appliedText);
  /**
   * The tile type is part of this text, because the graph depends on it and the totals do not.
   */
  readonly graph = lastLoaded(this.graphSource, () => this.tile().type + this.appliedText());
  readonly isLoading = computed(
    () => this.totalsSource.isLoading() || this.graphSource.isLoading(),
  );

  getReportsData(): void {
    // The spread makes a new object, so the signal changes and both resources load again even if
    // no filter was edited.
    this.applied.set({ ...this.filters(), ...this.range() });
  }

  clearFilters(): void {
    // Only super administrators may see the counts of all Sorlas.
    this.filters.set(sorlaFilters(this.isSuperAdmin ? null : this.currentHash));
    // On 31 March this gives 1 March at 00:00 to the last millisecond of 30 March, which is 30
    // days without today.
    this.range.set(defaultRange());
    this.tile.set(SM_REPORT_TILES[0]);
    // This comes last because it copies the filters and the range as they are at that moment.
    this.getReportsData();
  }
}

/**
 * Single filters that are null or empty are left out of the request, since spreading a falsy value
 * adds no property. The lists for status and modules are sent even when they are empty.
 */
function toRequest(filter: ReturnType<typeof sorlaFilters> & ReportDateRange) {
  const { sorlaHash, partner, district, state, status, modules, startDate, endDate } = filter;
  return {
    ...(sorlaHash && { sorlaHash }),
    ...(partner && { partner }),
    ...(district && { district }),
    ...(state && { state }),
    status: status.map(SORLA_STATUS_NUMBERS.numberOf),
    modules,
    startDate: toDateTime(startDate),
    endDate: toDateTime(endDate),
  };
}
