/*
 * Shows today's hall passes with filters, and gives access to granting a pass and exporting the
 * history. The dashboard service holds the filters, and this component only passes changes on to
 * it. What is offered depends on the school's settings, the user's permissions and whether the app
 * runs natively. Most of these conditions are computed signals, so the template follows when they
 * change.
 */
import { NgTemplateOutlet } from '@angular/common';
import { Component, computed, inject } from '@angular/core';
import { endOfToday, startOfToday } from 'date-fns';
import { SorlaFacade } from '#app/session/sorla-facade.ts';
import { RefreshControlsComponent } from '#app/shared/auto-refresh/components/refresh-controls-component.ts';
import { SelectionAssignerOpener } from '#app/shared/selection-assigner/selection-assigner-opener.ts';
import { SelectionAssignerRoutes } from '#app/shared/selection-assigner/selection-assigner-routes.ts';
import { HallPassStatus } from '#domain/hall-pass/hall-pass-status.ts';
import { SorlaSettingKey } from '#domain/setting/sorla-setting-key.ts';
import { SystemAlertComponent } from '#ui/alert/system-alert-component.ts';
import { SlBtnComponent } from '#ui/button/sl-btn-component.ts';
import { SlTilesCarouselComponent } from '#ui/carousel/sl-tiles-carousel-component.ts';
import { SlCountTileComponent } from '#ui/count-tile/sl-count-tile-component.ts';
import type { FiltersFormData } from '#ui/filter/filter-field.ts';
import { FiltersFormComponent } from '#ui/filter/filters-form-component.ts';
import { SlLoadStatusComponent } from '#ui/load-status/sl-load-status-component.ts';
import { MediaService } from '#ui/media/media-service.ts';
import { SlMultiPersonSearchComponent } from '#ui/person-search/sl-multi-person-search-component.ts';
import { AppRuntimeService } from '#platform/device/app-runtime-service.ts';
import { createReportExport } from '#ui/report/create-report-export.ts';
import { FormSelectComponent } from '#ui/select/form-select-component.ts';
import { ToggleGroupComponent } from '#ui/toggle-group/toggle-group-component.ts';
import { injectMayViewReports } from '../hpm-access.ts';
import { HpmReportsService } from '../reports/hpm-reports-service.ts';
import { HpmDashboardMessages as Messages } from './hpm-dashboard-messages.ts';
import { HpmDashboardService } from './hpm-dashboard-service.ts';
import { HpmDashboardTableComponent } from './hpm-dashboard-table-component.ts';

const { PENDING_APPROVAL, OVERDUE, ACTIVE, SCHEDULED, ENDED, DENIED } = HallPassStatus;
/**
 * The status itself is also the label. The order here is the order in which the filter lists them.
 */
const HPM_DASHBOARD_STATUS_OPTIONS = [
  PENDING_APPROVAL,
  OVERDUE,
  ACTIVE,
  SCHEDULED,
  ENDED,
  DENIED,
].map(value => ({ label: value, value }));

/** The students who are out of class, and those who are waiting to leave. */
@Component({
  selector: 'sl-hpm-dashboard',
  imports: [
    FiltersFormComponent,
    FormSelectComponent,
    HpmDashboardTableComponent,
    NgTemplateOutlet,
    RefreshControlsComponent,
    SlBtnComponent,
    SlCountTileComponent,
    SlLoadStatusComponent,
    SlMultiPersonSearchComponent,
    SlTilesCarouselComponent,
    SystemAlertComponent,
    ToggleGroupComponent,
  ],
  providers: [HpmDashboardService],
  templateUrl: './hpm-dashboard-component.html',
  styleUrl: './hpm-dashboard-component.css',
})
export class HpmDashboardComponent {
  private readonly assigner = inject(SelectionAssignerOpener);
  private readonly reports = inject(HpmReportsService);
  private readonly sorla = inject(SorlaFacade);
  /**
   * Provided by this component, so the state lasts as long as the page, and the components in its
   * template can inject the same instance.
   */
  protected readonly dashboard = inject(HpmDashboardService);
  protected readonly isMobileView = inject(MediaService).isMobileView;

  protected readonly messages = Messages;
  protected readonly statusOptions = HPM_DASHBOARD_STATUS_OPTIONS;
  /**
   * The value tells whether only the user's own passes are wanted.
   */
  protected readonly ownerships = [
    { label: Messages.ALL_PASSES, value: false, id: 'hallpass-dashboard-click-all-hp' },
    { label: Messages.MY_PASSES, value: true, id: 'hallpass-dashboard-click-my-hp' },
  ];

  protected readonly isEnabled = computed(() =>
    this.sorla.getSetting(SorlaSettingKey.PASS_HALLPASS_ENABLE),
  );
  /**
   * The opener decides this, so the button follows the same rule as the assigner itself.
   */
  protected readonly canGrantPass = computed(() =>
    this.assigner.canOpen(SelectionAssignerRoutes.HALL_PASS),
  );
  /**
   * Called in a field initializer because it injects its dependencies. The result is a signal,
   * which is read below.
   */
  private readonly mayViewReports = injectMayViewReports();
  private readonly isNativeApp = inject(AppRuntimeService).isNativeApp();
  /**
   * Needs the right to view reports and is never offered in the native app.
   */
  protected readonly canExport = computed(() => this.mayViewReports() && !this.isNativeApp);
  /**
   * The dates are worked out when the callback runs and not when the page opens. A dashboard that
   * stays open past midnight therefore exports the new day.
   */
  protected readonly export = createReportExport(() =>
    this.reports.exportHistory(startOfToday(), endOfToday()),
  );

  /**
   * Describes the status filter as data for the generic filter form. The key has the same name as
   * the filter in the service, and the value is read from there, so the form shows the current
   * selection after each change.
   */
  protected readonly phoneFilters = computed<FiltersFormData>(() => ({
    pass_status: {
      type: 'multi-select',
      label: Messages.SELECT_LABEL_STATUS,
      options: this.statusOptions,
      value: this.dashboard.filters().pass_status,
    },
  }));

  protected setPassStatusFilter(states: unknown): void {
    // A cleared select can pass null, which becomes an empty list. The cast checks nothing, so the
    // options must contain only values of HallPassStatus.
    this.dashboard.setFilter({ pass_status: (states ?? []) as HallPassStatus[] });
  }

  protected assignHallPass(): void {
    // Does not wait for the assigner, and a result is not used here.
    void this.assigner.open(SelectionAssignerRoutes.HALL_PASS);
  }
}
