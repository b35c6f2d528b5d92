import { Component, inject, input, resource } from '@angular/core';
import { Router } from '@angular/router';
import { injectShownPerson } from '#app/session/shown-person.ts';
import { StatsService, USER_STATS_CHANGED } from '#app/shared/stats/stats-service.ts';
import { NavigationService } from '#app/shell/navigation/navigation-service.ts';
import { SlLoadStatusComponent } from '#ui/load-status/sl-load-status-component.ts';
import { lastLoaded } from '#ui/last-loaded/last-loaded.ts';
import { refreshOn } from '#ui/stream-manager/refresh-on.ts';
import { ToolsDashboardMessages } from '../tools-dashboard-messages.ts';
import type { StudentMetric } from './inject-student-metrics.ts';
import { ToolsMetricsCardComponent } from './tools-metrics-card-component.ts';
import { ToolsStatsPlaceholderComponent } from './tools-stats-placeholder-component.ts';

/** Figures about a student's open items. Each opens the page with these items. */
@Component({
  selector: 'sl-tools-student-metrics',
  imports: [SlLoadStatusComponent, ToolsMetricsCardComponent, ToolsStatsPlaceholderComponent],
  template: `
    <div class="metrics">
      <sl-load-status
        [source]="stats"
        [failed]="messages.STATS_LOAD_ERROR"
        [failureOnly]="!!loaded()"
      >
        <sl-tools-stats-placeholder [quantity]="metrics().length" />
      </sl-load-status>
      @if (loaded(); as loaded) {
        @for (one of metrics(); track one.metric) {
          @let path = person.path() + '/' + one.target;
          <sl-tools-metrics-card
            [metric]="one.metric"
            [id]="'tools-dashboard-click-metric-' + one.id"
            [value]="atLeastZero(loaded[one.count])"
            [disabled]="!navigation.canOpen(path)"
            (pressed)="open(path)"
          />
        }
      }
    </div>
  `,
  styleUrl: './metrics.css',
})
export class ToolsStudentMetricsComponent {
  private readonly router = inject(Router);
  private readonly service = inject(StatsService);

  readonly metrics = input.required<readonly StudentMetric[]>();

  protected readonly atLeastZero = (count: number) => Math.max(0, count);
  protected readonly messages = ToolsDashboardMessages;
  protected readonly navigation = inject(NavigationService);
  protected readonly person = injectShownPerson();
  protected readonly stats = resource({
    params: () => this.person.hash() || undefined,
    // It reloads after a change, at midnight and when the connection returns. The cache may be older.
    loader: ({ params, previous }) =>
      this.service.getStatsForUser(params, { revalidate: previous.status !== 'idle' }),
  });
  protected readonly loaded = lastLoaded(this.stats, this.person.hash);

  constructor() {
    refreshOn(USER_STATS_CHANGED, this.stats);
  }

  protected async open(path: string): Promise<void> {
    await this.router.navigateByUrl(`/${path}`);
  }
}
