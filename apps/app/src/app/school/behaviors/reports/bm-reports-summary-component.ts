import { Component, inject, resource, signal } from '@angular/core';
import {
  BEHAVIOR_CATEGORY_INFO,
  BehaviorCategory,
  toBehaviorCategory,
} from '#domain/behavior/behavior-category.ts';
import { ReportType } from '#domain/report/report-type.ts';
import { createReportBuckets } from '#domain/report/report-buckets.ts';
import type { PbisSummary } from '#generated/stats_report';
import { SlBarChartComponent } from '#ui/chart/sl-bar-chart-component.ts';
import { SlCountTileComponent } from '#ui/count-tile/sl-count-tile-component.ts';
import { revealGradually } from '#ui/list/reveal-gradually.ts';
import { SlLoadStatusComponent } from '#ui/load-status/sl-load-status-component.ts';
import { ReportPageMessages } from '#app/shared/reports/report-messages.ts';
import { keepWhileLoading } from '#app/shared/reports/keep-while-loading.ts';
import { ReportTopListComponent } from '#app/shared/reports/components/report-top-list-component.ts';
import { BEHAVIOR_CATEGORY_STYLE } from '../type-look.ts';
import { BmReportsMessages } from './bm-reports-messages.ts';
import { BmReportsService } from './bm-reports-service.ts';
import { categoryTable, staffTable, studentsTable } from './total-tables.ts';

const { PRAISE, GUIDANCE } = BehaviorCategory;
const messages = { ...BmReportsMessages, ...ReportPageMessages };

function toSummary(rows: readonly PbisSummary[], buckets: ReturnType<typeof createReportBuckets>) {
  const totalOf = (category: BehaviorCategory) =>
    rows
      .filter(({ typeCategory }) => toBehaviorCategory(typeCategory) === category)
      .reduce((sum, { total }) => sum + total, 0);
  const [praise, guidance] = [totalOf(PRAISE), totalOf(GUIDANCE)];
  // The rows contain the names of their types, so deleted types have a series too.
  const types = [...new Map(rows.map(row => [row.typeId, row])).values()];
  return {
    labels: buckets.labels,
    tiles: [
      {
        ...BEHAVIOR_CATEGORY_STYLE[PRAISE],
        icon: 'praise-1',
        label: messages.TRACKED,
        count: praise + guidance,
      },
      {
        ...BEHAVIOR_CATEGORY_STYLE[PRAISE],
        icon: 'sl-praise',
        label: messages.PRAISE,
        count: praise,
      },
      {
        ...BEHAVIOR_CATEGORY_STYLE[GUIDANCE],
        icon: 'sl-guidance',
        label: messages.GUIDANCE,
        count: guidance,
      },
    ],
    datasets: types
      .sort((a, b) => a.typeCategory - b.typeCategory)
      .map(({ typeId, typeName, typeCategory }) => ({
        label: typeName,
        backgroundColor: BEHAVIOR_CATEGORY_INFO[toBehaviorCategory(typeCategory)].color,
        data: buckets.sum(
          rows.filter(row => row.typeId === typeId),
          ({ total }) => total,
        ),
      })),
  };
}

/**
 * The totals of the filtered behaviors, a chart over time by type, and the people with the most.
 */
@Component({
  selector: 'sl-bm-reports-summary',
  imports: [
    ReportTopListComponent,
    SlBarChartComponent,
    SlCountTileComponent,
    SlLoadStatusComponent,
  ],
  template: `
    <section class="chart" [attr.aria-busy]="fetched.isLoading()">
      <sl-load-status
        [source]="fetched"
        [failed]="messages.BACKEND_ERROR"
        [failureOnly]="!!summary()"
      />
      @if (summary(); as summary) {
        <sl-bar-chart
          [caption]="messages.TRACKED"
          [labels]="summary.labels"
          [data]="summary.datasets"
          [legend]="false"
        >
          <div class="tiles">
            @for (tile of summary.tiles; track tile.label) {
              <sl-count-tile
                horizontal
                disabled
                [icon]="tile.icon"
                [color]="tile.color"
                [label]="tile.label"
                [count]="tile.count"
              />
            }
          </div>
        </sl-bar-chart>
        @if (!summary.datasets.length) {
          <p role="status">{{ messages.NO_DATA }}</p>
        }
      }
    </section>
    @for (list of lists(); track list.id) {
      <sl-report-top-list
        [seeAllId]="'pbis-reports-summary-click-see-all-' + list.id"
        [heading]="list.heading"
        [table]="$any(list.table)"
        [type]="list.type"
      />
    }
  `,
  styleUrl: '../../../shared/reports/components/report-summary.css',
  styles: `
    @media (width >= 600px) {
      .chart .tiles {
        grid-template-columns: repeat(3, minmax(0, 13rem));
      }
    }
  `,
})
export class BmReportsSummaryComponent {
  private readonly reports = inject(BmReportsService).reports;

  protected readonly messages = messages;
  // prettier-ignore
  protected readonly lists = revealGradually(signal([
    { id: 'students', heading: messages.TOP_STUDENTS, type: ReportType.PBIS_STUDENT, table: studentsTable(true) },
    { id: 'staff', heading: messages.TOP_STAFF, type: ReportType.PBIS_STAFF, table: staffTable(true) },
    { id: 'praise', heading: messages.PRAISE, type: ReportType.PBIS_TYPES, table: categoryTable(PRAISE) },
    { id: 'guid', heading: messages.GUIDANCE, type: ReportType.PBIS_TYPES, table: categoryTable(GUIDANCE) },
  ]), 1);
  protected readonly fetched = resource({
    params: this.reports.filter,
    loader: async ({ params: range }) => {
      const { items } = await this.reports.getReport(ReportType.PBIS_SUMMARY, 'pbisSummary');
      return toSummary(items, createReportBuckets(range, 0));
    },
  });
  protected readonly summary = keepWhileLoading(this.fetched);
}
