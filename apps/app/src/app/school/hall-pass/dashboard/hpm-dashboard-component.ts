import { Component, computed, inject } from '@angular/core';
import { endOfToday, startOfToday } from 'date-fns';
import { SorlaFacade } from '#app/session';
import { RefreshControlsComponent } from '#app/shared/auto-refresh/components';
import { SelectionAssignerOpener, SelectionAssignerRoutes } from '#app/shared/selection-assigner';
import { HallPassStatus } from '#domain/hall-pass';
import { SorlaSettingKey } from '#domain/setting';
import { SystemAlertComponent } from '#ui/alert';
import { SlBtnComponent } from '#ui/button';
import { SlTilesCarouselComponent } from '#ui/carousel';
import { SlCountTileComponent } from '#ui/count-tile';
import { type FiltersFormData, FiltersFormComponent } from '#ui/filter';
import { SlLoadStatusComponent } from '#ui/load-status';
import { MediaService } from '#ui/media';
import { SlMultiPersonSearchComponent } from '#ui/person-search';
import { createReportExport } from '#ui/report';
import { FormSelectComponent } from '#ui/select';
import { ToggleGroupComponent } from '#ui/toggle-group';
import { injectMayViewReports } from '../hpm-access.ts';
import { HpmReportsService } from '../reports/hpm-reports-service.ts';
import { HpmDashboardMessages as Messages } from './hpm-dashboard-messages.ts';
import { HpmDashboardService } from './hpm-dashboard-service.ts';
import { HpmDashboardTableComponent } from './hpm-dashboard-table-component.ts';

const { PENDING_APPROVAL, OVERDUE, ACTIVE, SCHEDULED, ENDED, DENIED } = HallPassStatus;
const HPM_DASHBOARD_STATUS_OPTIONS = [
  PENDING_APPROVAL,
  OVERDUE,
  ACTIVE,
  SCHEDULED,
  ENDED,
  DENIED,
].map(value => ({ label: value, value }));

/** Who is out, and who waits to go. */
@Component({
  selector: 'sl-hpm-dashboard',
  imports: [
    FiltersFormComponent,
    FormSelectComponent,
    HpmDashboardTableComponent,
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
  protected readonly dashboard = inject(HpmDashboardService);
  protected readonly isMobileView = inject(MediaService).isMobileView;

  protected readonly messages = Messages;
  protected readonly statusOptions = HPM_DASHBOARD_STATUS_OPTIONS;
  protected readonly ownerships = [
    { label: Messages.ALL_PASSES, value: false, id: 'hallpass-dashboard-click-all-hp' },
    { label: Messages.MY_PASSES, value: true, id: 'hallpass-dashboard-click-my-hp' },
  ];

  protected readonly isEnabled = computed(() =>
    this.sorla.getSetting(SorlaSettingKey.PASS_HALLPASS_ENABLE),
  );
  protected readonly canGrantPass = computed(() =>
    this.assigner.canOpen(SelectionAssignerRoutes.HALL_PASS),
  );
  protected readonly canExport = injectMayViewReports();
  protected readonly export = createReportExport(() =>
    this.reports.exportHistory(startOfToday(), endOfToday()),
  );

  protected readonly phoneFilters = computed<FiltersFormData>(() => ({
    pass_status: {
      type: 'multi-select',
      label: Messages.SELECT_LABEL_STATUS,
      options: this.statusOptions,
      value: this.dashboard.filters().pass_status,
    },
  }));

  protected setPassStatusFilter(states: unknown): void {
    this.dashboard.setFilter({ pass_status: (states ?? []) as HallPassStatus[] });
  }

  protected assignHallPass(): void {
    void this.assigner.open(SelectionAssignerRoutes.HALL_PASS);
  }
}
