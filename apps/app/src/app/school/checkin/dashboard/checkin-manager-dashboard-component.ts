import { DatePipe } from '@angular/common';
import { Component, computed, inject, resource } from '@angular/core';
import { Router } from '@angular/router';
import { PermissionsService } from '#app/session/permissions-service.ts';
import { createAutoRefresh } from '#app/shared/auto-refresh/create-auto-refresh.ts';
import { RefreshControlsComponent } from '#app/shared/auto-refresh/components/refresh-controls-component.ts';
import { ReportType } from '#domain/report/report-type.ts';
import { dateRangeToQueryParams } from '#domain/report/report-date-range.ts';
import { Permission } from '#domain/role/permission.ts';
import { SlBtnComponent } from '#ui/button/sl-btn-component.ts';
import { SlCountTileComponent } from '#ui/count-tile/sl-count-tile-component.ts';
import { SlEmptyStateComponent } from '#ui/empty-state/sl-empty-state-component.ts';
import { lastLoaded } from '#ui/last-loaded/last-loaded.ts';
import { SlLoadStatusComponent } from '#ui/load-status/sl-load-status-component.ts';
import { refreshOn } from '#ui/stream-manager/refresh-on.ts';
import { MINUTE, injectNow } from '#ui/time/inject-now.ts';
import { CheckinManagerRoutes } from '../checkin-route-names.ts';
import { CHECKINS_CHANGED, CheckinService } from '../checkin-service.ts';
import { reasonColor } from '../reason-color.ts';
import { CheckinManagerReportsService } from '../reports/checkin-manager-reports-service.ts';
import { CheckinDashboardMessages } from './checkin-dashboard-messages.ts';

/** Today's check-ins and missing students, by reason. */
@Component({
  selector: 'sl-checkin-manager-dashboard',
  imports: [
    DatePipe,
    RefreshControlsComponent,
    SlBtnComponent,
    SlCountTileComponent,
    SlEmptyStateComponent,
    SlLoadStatusComponent,
  ],
  templateUrl: './checkin-manager-dashboard-component.html',
  styleUrl: '../checkin-page.css',
  styles: `
    .bar {
      display: flex;
      flex-wrap: wrap;
      align-items: center;
      justify-content: space-between;
      gap: 0.5rem;
    }
    p {
      color: var(--sl-text-muted);
    }
    ul {
      display: grid;
      grid-template-columns: repeat(auto-fill, minmax(min(13rem, 45%), 1fr));
      gap: 0.75rem;
      margin: 0;
      padding: 0;
    }
    li {
      display: grid;
      grid-template: 1fr auto / minmax(0, 1fr);
      border: 1px solid var(--sl-border);
      border-radius: var(--sl-radius-large);
      background: var(--sl-bg-card);
    }
    /* The card has the border, also around the button. */
    sl-count-tile {
      --sl-border: transparent;
    }
    sl-btn {
      padding: 0.25rem;
      border-top: 1px solid var(--sl-border);
    }
    /* Large text would not fit into half of the width. */
    @media (width < 320px) {
      ul {
        grid-template-columns: minmax(0, 1fr);
      }
    }
  `,
})
export class CheckinManagerDashboardComponent {
  private readonly checkins = inject(CheckinService);
  private readonly permissions = inject(PermissionsService);
  private readonly reports = inject(CheckinManagerReportsService).reports;
  private readonly router = inject(Router);

  protected readonly messages = CheckinDashboardMessages;
  protected readonly colorOf = reasonColor;
  protected readonly now = injectNow(MINUTE);
  /** Without this right, the figures aren't links. */
  protected readonly mayViewReports = computed(() =>
    this.permissions.hasPermission(Permission.CHECKIN_VIEW_REPORTS),
  );
  protected readonly source = resource({
    loader: async () =>
      (await this.checkins.getReasons(true, true)).sort(
        (a, b) => b.totalCheckinCount - a.totalCheckinCount,
      ),
  });
  /** The tiles stay if a refresh fails. */
  protected readonly reasons = lastLoaded(this.source);
  protected readonly autoRefresh = createAutoRefresh({
    storageKey: 'checkinDashboardAutoRefresh',
    refresh: () => this.source.reload(),
  });

  constructor() {
    refreshOn(CHECKINS_CHANGED, this.source);
  }

  protected goToReports(reasonId: number, showsAbsentees: boolean): void {
    // Filters from an earlier visit would make the report differ from the tile.
    this.reports.clearFilter();
    this.reports.setFilter('reason', reasonId);
    this.reports.setAndApplyFilter('type', showsAbsentees ? 'ABSENTEES' : 'CHECKINS');
    const { ROOT, REPORTS } = CheckinManagerRoutes;
    void this.router.navigate([ROOT, REPORTS, ReportType.CHECKIN], {
      queryParams: dateRangeToQueryParams(),
    });
  }
}
