/*
 * Loads the summary rows and the list of pass types for the current filter, and turns them into
 * totals and chart datasets with one series for each type. A change of the filter starts a new
 * load, and its rows, series and time buckets arrive together as one value. The chosen measure,
 * time or passes, decides which number is read from a row, so switching it recalculates the
 * datasets without a request. The top lists below are separate and use compact variants of the
 * report tables.
 */
import { Component, computed, inject, resource, signal } from '@angular/core';
import { ReportPageMessages } from '#app/shared/reports/report-messages.ts';
import { keepWhileLoading } from '#app/shared/reports/keep-while-loading.ts';
import { ReportTopListComponent } from '#app/shared/reports/components/report-top-list-component.ts';
import { ReportType } from '#domain/report/report-type.ts';
import { createReportBuckets } from '#domain/report/report-buckets.ts';
import { formatTotalTime } from '#domain/report/format-total-time.ts';
import type { HpsSummary } from '#generated/stats_report';
import { SlBarChartComponent } from '#ui/chart/sl-bar-chart-component.ts';
import { SlCountTileComponent } from '#ui/count-tile/sl-count-tile-component.ts';
import { revealGradually } from '#ui/list/reveal-gradually.ts';
import { SlLoadStatusComponent } from '#ui/load-status/sl-load-status-component.ts';
import { formatCount } from '#ui/text/format-count.ts';
import { staffTable, studentsTable, typesTable } from './hpm-report-tables.ts';
import { HpmReportsSummaryMessages as Messages } from './hpm-reports-messages.ts';
import { HpmReportsService } from './hpm-reports-service.ts';

/**
 * The steps are listed in minutes and stored in seconds, so 5 becomes 300 and 30_000 becomes
 * 1,800,000.
 */
const TIME = {
  label: Messages.STAT_CARD_TOTAL_TIME,
  unit: Messages.MEASURE_TIME as string,
  read: ({ totalTime }: HpsSummary) => totalTime,
  format: formatTotalTime,
  steps: [1, 5, 15, 30, 60, 120, 180, 360, 600, 1200, 3000, 6000, 12_000, 30_000].map(
    minutes => minutes * 60,
  ),
};
/**
 * Has the same shape as TIME, so that the chart and the totals can use either without asking which
 * one it is.
 */
const PASSES = {
  label: Messages.STAT_CARD_TOTAL_PASSES,
  unit: Messages.MEASURE_PASSES,
  read: ({ totalPasses }: HpsSummary) => totalPasses,
  format: formatCount,
  steps: [],
};

/** The totals of the filtered passes, a chart over time by type, and the people with the most. */
@Component({
  selector: 'sl-hpm-reports-summary',
  imports: [
    ReportTopListComponent,
    SlBarChartComponent,
    SlCountTileComponent,
    SlLoadStatusComponent,
  ],
  templateUrl: './hpm-reports-summary-component.html',
  styleUrl: '../../../shared/reports/components/report-summary.css',
})
export class HpmReportsSummaryComponent {
  private readonly service = inject(HpmReportsService);

  protected readonly messages = { ...Messages, ...ReportPageMessages };
  // prettier-ignore
  protected readonly lists = revealGradually(signal([
    { heading: Messages.SECTION_HEADING_USERS, type: ReportType.HALL_PASS_STUDENT, table: studentsTable(true), seeAllId: 'report-report-view-click-filter-student' },
    { heading: Messages.SECTION_HEADING_CREATORS, type: ReportType.HALL_PASS_STAFF, table: staffTable(true), seeAllId: 'report-report-view-click-filter-staff' },
    { heading: Messages.SECTION_HEADING_HALL_PASSES, type: ReportType.HALL_PASS_TYPES, table: typesTable(true) },
  ]), 1);

  protected readonly measures = [TIME, PASSES];
  /**
   * Compared by reference, so its value should be one of the two constants above and not a copy.
   */
  protected readonly measure = signal<typeof TIME | typeof PASSES>(TIME);

  protected readonly fetched = resource({
    params: this.service.reports.filter,
    loader: async ({ params: range }) => {
      // The two calls run side by side. If either fails, the whole load fails, since the rows
      // cannot be drawn without their series.
      const [{ items: rows }, types] = await Promise.all([
        this.service.reports.getReport(ReportType.HALL_PASS_SUMMARY, 'hpSummary'),
        this.service.getHallPassTypes(),
      ]);
      // The totals include passes of deleted types, so these get a series too.
      const series = new Map(types.map(({ id, name, color }) => [id, { name, color }]));
      // A type from the list keeps the name and colour it has there. For a type that is not in the
      // list, the first row with its id supplies both, and later rows with that id change nothing.
      for (const { typeId, typeName: name, typeColor: color } of rows) {
        if (!series.has(typeId)) series.set(typeId, { name, color });
      }
      return { rows, series, buckets: createReportBuckets(range) };
    },
  });
  protected readonly summary = keepWhileLoading(this.fetched);

  protected readonly datasets = computed(() => {
    const summary = this.summary();
    // Without rows there are no datasets at all. Otherwise the type list alone would yield a
    // series without data for each type.
    if (!summary?.rows.length) return [];
    const { unit, read } = this.measure();
    // The Map keeps its insertion order, so the listed types come first and those found only in
    // the rows follow.
    return [...summary.series].map(([id, { name, color }]) => ({
      label: `${name} (${unit})`,
      backgroundColor: color,
      data: summary.buckets.sum(
        summary.rows.filter(({ typeId }) => typeId === id),
        read,
      ),
    }));
  });
  /**
   * Counts passes whichever measure is chosen, so passes with a total time of 0 still count as
   * present.
   */
  protected readonly hasPasses = computed(() => this.total(PASSES) > 0);

  /**
   * Rows with 3 and 4 passes give 7. Before there is a summary, the result is 0.
   */
  protected total({ read }: typeof TIME | typeof PASSES): number {
    return (this.summary()?.rows ?? []).reduce((sum, row) => sum + read(row), 0);
  }
}
