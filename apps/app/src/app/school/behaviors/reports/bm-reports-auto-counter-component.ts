import { Component, inject } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { Permission } from '#domain/role/permission.ts';
import { SlBtnComponent } from '#ui/button/sl-btn-component.ts';
import { ModalOverlayService } from '#ui/overlay/modal-overlay-service.ts';
import { SlReportTableComponent } from '#ui/report/sl-report-table-component.ts';
import { UserStorage } from '#app/core/storage/user-storage.ts';
import { PermissionsService } from '#app/session/permissions-service.ts';
import { SorlaFacade } from '#app/session/sorla-facade.ts';
import { ReportPageMessages } from '#app/shared/reports/report-messages.ts';
import { ReportPageService } from '#app/shared/reports/report-page-service.ts';
import { injectRowSelection } from '#app/shared/reports/inject-row-selection.ts';
import {
  type AutomationResetData,
  AutomationResetModalComponent,
} from '../automations/reset/automation-reset-modal-component.ts';
import { AutomationService } from '../automations/reset/automation-service.ts';
import { BmReportsMessages } from './bm-reports-messages.ts';
import { BmReportsService } from './bm-reports-service.ts';
import { counterTable } from './total-tables.ts';

/** The counters of each student in each automation group. Managers can set the selected ones. */
@Component({
  selector: 'sl-bm-reports-auto-counter',
  imports: [SlBtnComponent, SlReportTableComponent],
  template: `
    <sl-report-table
      [dataSourceService]="table"
      [actionService]="selection"
      [errorTitle]="messages.BACKEND_ERROR"
    >
      <ng-template #actionBar>
        @if (mayManage()) {
          <sl-btn variant="text" size="small" icon="checkmark" (pressed)="resetCounters()">
            {{ messages.BUTTON_RESET_AUTOMATIONS }}
          </sl-btn>
        }
      </ng-template>
    </sl-report-table>
  `,
})
export class BmReportsAutoCounterComponent {
  private readonly automations = inject(AutomationService);
  private readonly overlays = inject(ModalOverlayService);
  private readonly permissions = inject(PermissionsService);

  readonly table = counterTable();
  protected readonly messages = { ...BmReportsMessages, ...ReportPageMessages };
  protected readonly selection = injectRowSelection(this.table);
  protected readonly mayManage = () => this.permissions.hasPermission(Permission.PBIS_TYPE_MANAGE);

  constructor() {
    rememberChosenGroups();
  }

  protected resetCounters(): void {
    const rows = this.selection.selection();
    const data: AutomationResetData = {
      type: 'report',
      // Reload even after a failure, because some of the rows may have been changed.
      save: value =>
        this.automations.resetReportAutomations(rows, value).finally(() => this.table.reload()),
    };
    this.overlays.open(AutomationResetModalComponent, { data });
  }
}

/** Stores the automation groups that were selected in the filters, for later sessions. */
function rememberChosenGroups(): void {
  const { reports } = inject(BmReportsService);
  const storage = inject(UserStorage);
  const key = `bm-report-automation-types:${inject(SorlaFacade).sorlaInfo()?.hash}`;
  void storage.getItem(key).then(ids => {
    if (ids && !reports.filter().automationTypes) reports.setAndApplyFilter('automationTypes', ids);
  });
  inject(ReportPageService)
    .chosenFilters$.pipe(takeUntilDestroyed())
    .subscribe(({ automationTypes }) => void storage.setItem(key, automationTypes));
}
