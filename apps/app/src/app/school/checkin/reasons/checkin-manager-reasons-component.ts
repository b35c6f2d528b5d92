import { DecimalPipe } from '@angular/common';
import { Component, computed, inject, signal } from '@angular/core';
import { createSwitchableRows } from '#app/school/hall-pass/create-switchable-rows.ts';
import { SorlaFacade } from '#app/session/sorla-facade.ts';
import type { CheckinReason } from '#generated/checkin';
import { SystemAlertSnackBarService } from '#ui/alert/system-alert-snack-bar-service.ts';
import { SlBtnComponent } from '#ui/button/sl-btn-component.ts';
import { SlEmptyStateComponent } from '#ui/empty-state/sl-empty-state-component.ts';
import { SlIconComponent } from '#ui/icon/sl-icon-component.ts';
import { SlLoadStatusComponent } from '#ui/load-status/sl-load-status-component.ts';
import { ModalOverlayActionType } from '#ui/overlay/modal-overlay-config.ts';
import { ModalOverlayService } from '#ui/overlay/modal-overlay-service.ts';
import { type PageEvent, pageOf } from '#ui/paginator/page-of.ts';
import { SlPaginatorComponent } from '#ui/paginator/sl-paginator-component.ts';
import { ScrollIntoViewDirective } from '#ui/scroll-target/scroll-into-view-directive.ts';
import { SlSortHeaderComponent, type Sort } from '#ui/sort/sl-sort-header-component.ts';
import { sortRows } from '#ui/sort/sort-rows.ts';
import { FormToggleComponent } from '#ui/toggle/form-toggle-component.ts';
import { CheckinMessages } from '../checkin-messages.ts';
import { CheckinService } from '../checkin-service.ts';
import { reasonColor } from '../reason-color.ts';
import { CheckinReasonEditComponent } from './checkin-reason-edit-component.ts';
import { CheckinReasonsMessages as Messages } from './checkin-reasons-messages.ts';
import { injectReasonQrViewer } from './inject-reason-qr-viewer.ts';

const OUTCOMES: Partial<Record<ModalOverlayActionType, string>> = {
  [ModalOverlayActionType.CREATE]: Messages.CREATED,
  [ModalOverlayActionType.SUBMIT]: Messages.UPDATED,
  [ModalOverlayActionType.DELETE]: Messages.DELETED,
};

/** Every check-in reason, active or not. */
@Component({
  selector: 'sl-checkin-manager-reasons',
  imports: [
    DecimalPipe,
    FormToggleComponent,
    ScrollIntoViewDirective,
    SlBtnComponent,
    SlEmptyStateComponent,
    SlIconComponent,
    SlLoadStatusComponent,
    SlPaginatorComponent,
    SlSortHeaderComponent,
  ],
  templateUrl: './checkin-manager-reasons-component.html',
  styleUrl: '../checkin-page.css',
  styles: `
    .sl-table-card {
      overflow: clip;
    }
    .reason {
      display: flex;
      align-items: center;
      gap: 0.75rem;
    }
    b {
      flex: 1;
      overflow-wrap: anywhere;
    }
    .narrow {
      width: 1px;
      white-space: nowrap;
    }
    /* Aligns the header with the edit button, which is the last one in the rows. */
    th.edit {
      padding-right: 1.25rem;
      text-align: end;
    }
    .off {
      opacity: 0.25;
    }
    @media (width < 600px) {
      .wide-only {
        display: none;
      }
    }
  `,
})
export class CheckinManagerReasonsComponent {
  private readonly checkins = inject(CheckinService);
  private readonly overlays = inject(ModalOverlayService);
  private readonly snackBar = inject(SystemAlertSnackBarService);

  protected readonly messages = Messages;
  protected readonly loadFailed = CheckinMessages.REASONS_FAILED;
  protected readonly colorOf = reasonColor;
  protected readonly openQrViewer = injectReasonQrViewer();
  protected readonly sorla = inject(SorlaFacade);
  protected readonly sort = signal<Sort | undefined>(undefined);
  protected readonly page = signal<PageEvent>({ pageIndex: 0, pageSize: 100 });
  protected readonly table = createSwitchableRows<CheckinReason>({
    load: () => this.checkins.getReasons(),
    get: id => this.checkins.getReason(id),
    save: reason => this.checkins.toggleCheckinReasonActive(reason),
    failed: Messages.SNACK_UPDATE_FAIL,
    succeeded: Messages.SNACK_UPDATE_SUCCESS,
  });

  protected readonly shown = computed(() =>
    pageOf(sortRows(this.table.rows() ?? [], this.sort()), this.page()),
  );

  /** Without an ID, the editor creates a reason. */
  protected edit(id?: number): void {
    const editor = this.overlays.open<CheckinReason>(CheckinReasonEditComponent, { data: { id } });
    editor.afterClosed.subscribe(({ type, data }) => {
      const outcome = OUTCOMES[type];
      if (!outcome) return;
      this.snackBar.success(outcome);
      if (type === ModalOverlayActionType.CREATE) this.table.add(data!);
      else this.table.reload();
    });
  }
}
