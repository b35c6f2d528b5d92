import { Component, computed, inject } from '@angular/core';
import { Router } from '@angular/router';
import { format } from 'date-fns';
import { ReportType } from '#domain/report/report-type.ts';
import { dateRangeToQueryParams } from '#domain/report/report-date-range.ts';
import { Permission } from '#domain/role/permission.ts';
import { SlBtnComponent } from '#ui/button/sl-btn-component.ts';
import { SlCountTileComponent } from '#ui/count-tile/sl-count-tile-component.ts';
import { SlEmptyStateComponent } from '#ui/empty-state/sl-empty-state-component.ts';
import { SlLoadStatusComponent } from '#ui/load-status/sl-load-status-component.ts';
import { refreshOn } from '#ui/stream-manager/refresh-on.ts';
import { injectToday } from '#ui/time/inject-today.ts';
import { PermissionsService } from '#app/session/permissions-service.ts';
import { SorlaFacade } from '#app/session/sorla-facade.ts';
import { createAutoRefresh } from '#app/shared/auto-refresh/create-auto-refresh.ts';
import { RefreshControlsComponent } from '#app/shared/auto-refresh/components/refresh-controls-component.ts';
import { SelectionAssignerOpener } from '#app/shared/selection-assigner/selection-assigner-opener.ts';
import { SelectionAssignerRoutes } from '#app/shared/selection-assigner/selection-assigner-routes.ts';
import { BmMessages } from '../bm-messages.ts';
import { bmReportUrl } from '../bm-route-names.ts';
import { BEHAVIOR_RECORDS_CHANGED } from '../bm-service.ts';
import { injectBehaviorTypes, injectConsequenceTypes } from '../inject-types.ts';
import { BmReportsService } from '../reports/bm-reports-service.ts';
import { behaviorLook, consequenceLook } from '../type-look.ts';

const BmDashboardMessages = {
  SECTION_HEADER_BEHAVIORS: 'Behaviors',
  SECTION_HEADER_CONSEQUENCES: 'Consequences',
  BUTTON_LABEL_IMPORT: 'Import',
  EMPTY_STATE_TITLE: 'No data found',
  EMPTY_STATE_SUBTITLE_BEHAVIORS: 'No data available for behaviors',
  EMPTY_STATE_SUBTITLE_CONSEQUENCES: 'No data available for consequences',
} as const;

/** Shows how often each active type was assigned today. A tile opens the counted records. */
@Component({
  selector: 'sl-bm-dashboard',
  imports: [
    RefreshControlsComponent,
    SlBtnComponent,
    SlCountTileComponent,
    SlEmptyStateComponent,
    SlLoadStatusComponent,
  ],
  templateUrl: './bm-dashboard-component.html',
  styleUrls: ['../page.css', './bm-dashboard-component.css'],
})
export class BmDashboardComponent {
  private readonly assigner = inject(SelectionAssignerOpener);
  private readonly permissions = inject(PermissionsService);
  private readonly reports = inject(BmReportsService).reports;
  private readonly router = inject(Router);
  private readonly sorla = inject(SorlaFacade);
  private readonly day = injectToday();
  private readonly consequences = injectConsequenceTypes();
  protected readonly behaviors = injectBehaviorTypes();

  protected readonly messages = BmDashboardMessages;
  protected readonly today = computed(() => format(this.day(), 'MMMM d, yyyy'));
  protected readonly mayImport = computed(() =>
    this.permissions.hasPermission(Permission.PBIS_TYPE_MANAGE),
  );
  protected readonly autoRefresh = createAutoRefresh({
    storageKey: 'bm-dashboard-auto-refresh',
    refresh: () => [this.behaviors, this.consequences].map(({ source }) => source.reload()),
  });

  protected readonly sections = computed(() => {
    const behaviors = {
      title: BmDashboardMessages.SECTION_HEADER_BEHAVIORS,
      empty: BmDashboardMessages.EMPTY_STATE_SUBTITLE_BEHAVIORS,
      failed: BmMessages.TYPES_ERROR,
      source: this.behaviors.source,
      hasTypes: this.behaviors.list().length > 0,
      report: { type: ReportType.PBIS_HISTORY, filter: 'types' } as const,
      tiles: this.behaviors
        .list()
        .filter(({ active }) => active)
        .map(type => ({ ...type, ...behaviorLook(type), count: type.dailyBehaviorCount })),
    };
    const consequences = {
      title: BmDashboardMessages.SECTION_HEADER_CONSEQUENCES,
      empty: BmDashboardMessages.EMPTY_STATE_SUBTITLE_CONSEQUENCES,
      failed: BmMessages.CONSEQUENCE_TYPES_ERROR,
      source: this.consequences.source,
      hasTypes: this.consequences.list().length > 0,
      report: { type: ReportType.PBIS_CONS_HISTORY, filter: 'consTypes' } as const,
      tiles: this.consequences
        .list()
        .filter(({ active }) => active)
        .map(type => ({ ...type, ...consequenceLook(type), count: type.dailyConsequenceCount }))
        .sort((a, b) => b.count - a.count),
    };
    return this.sorla.getSetting('BM_CONSEQUENCE_ENABLE') ? [behaviors, consequences] : [behaviors];
  });

  constructor() {
    refreshOn(BEHAVIOR_RECORDS_CHANGED, this.behaviors.source, this.consequences.source);
  }

  protected goToReports(report: { type: ReportType; filter: 'types' | 'consTypes' }, id: number) {
    // Filters from an earlier visit would hide records that the tile counts.
    this.reports.clearFilter();
    this.reports.setAndApplyFilter(report.filter, id);
    void this.router.navigate([bmReportUrl(report.type)], {
      queryParams: dateRangeToQueryParams(),
    });
  }

  protected openImportBehaviorsDialog(): void {
    void this.assigner.open(SelectionAssignerRoutes.BEHAVIOR, {
      tab: 'praise',
      importBehaviors: true,
    });
  }
}
