import { type Type, inject } from '@angular/core';
import { Router } from '@angular/router';
import {
  type SystemAlertModalData,
  SystemAlertModalType,
} from '../alert-modal/system-alert-modal-data.ts';
import { SystemAlertModalService } from '../alert-modal/system-alert-modal-service.ts';
import { SystemAlertSnackBarService } from '../alert/system-alert-snack-bar-service.ts';
import { injectCallRunner } from '../failure/inject-call-runner.ts';
import { ModalOverlayActionType } from '../overlay/modal-overlay-config.ts';
import { ModalOverlayService } from '../overlay/modal-overlay-service.ts';
import type { ReportFilter } from './create-report-filter.ts';
import type { ReportTable } from './create-report-table.ts';
import { RowActionMessages } from './report-messages.ts';

/** An action for a row, with a button at the row's end. */
export interface RowAction<T> {
  readonly icon: string;
  readonly label: string;
  /** If set, the button opens a menu with these actions. */
  readonly choices?: readonly Pick<RowAction<T>, 'label' | 'run'>[];
  /** Names the row's button for analytics and tests. */
  readonly idFn?: (row: T) => string;
  readonly isDisabled?: (row: T) => boolean;
  readonly run: (row: T, table: ReportTable<T>) => unknown;
}

/** A report that is opened with the row as its filter. */
export interface ReportNavigationInfo<T, F> {
  /**
   * The key of the filter that receives the row. Undefined if `navigate` puts the row into the URL.
   */
  readonly filter?: keyof F;
  readonly url?: string;
  /** Opens the report in a different way. */
  readonly navigate?: (row: T) => Promise<unknown>;
}

// Call the following functions in an injection context, such as in the `rowActions` of a report
// table.

export function viewSummary<T, F>(
  filters: ReportFilter<F>,
  info: ReportNavigationInfo<T, F>,
): RowAction<T> {
  return { icon: 'sl-flex-report', label: RowActionMessages.SUMMARY, run: follow(filters, info) };
}

/** If there are several reports, the user selects one by its label. */
export function viewHistory<T, F>(
  filters: ReportFilter<F>,
  info: ReportNavigationInfo<T, F>,
  dropdown?: readonly (ReportNavigationInfo<T, F> & { readonly label: string })[],
): RowAction<T> {
  const choices = dropdown?.map(entry => ({ label: entry.label, run: follow(filters, entry) }));
  return {
    icon: 'sl-history',
    label: RowActionMessages.HISTORY,
    run: follow(filters, info),
    ...(choices && { choices }),
  };
}

function follow<T, F>(filters: ReportFilter<F>, info: ReportNavigationInfo<T, F>) {
  const router = inject(Router);
  return (row: T) => {
    if (info.filter) filters.setAndApplyFilter(info.filter, row, true);
    if (info.navigate) return info.navigate(row);
    // The query parameters contain the dates, which the other report keeps.
    return router.navigate([info.url], { queryParamsHandling: 'preserve' });
  };
}

/** Archives a row after a confirmation. */
export function archiveItem<T>(
  archive: (row: T) => Promise<unknown>,
  question?: Pick<SystemAlertModalData, 'heading' | 'message'>,
): RowAction<T> {
  const modals = inject(SystemAlertModalService);
  const calls = injectCallRunner();
  return {
    icon: 'sl-archive',
    label: RowActionMessages.ARCHIVE,
    async run(row, table) {
      const isConfirmed = await modals.confirm({
        modalType: SystemAlertModalType.WARNING,
        heading: RowActionMessages.ARCHIVE_HEADING,
        confirmActionBtn: RowActionMessages.ARCHIVE,
        closeBtn: RowActionMessages.CANCEL,
        ...question,
      });
      if (!isConfirmed) return;
      await calls.run(
        async () => {
          await archive(row);
          table.removeRow(row);
        },
        { failed: RowActionMessages.ARCHIVE_ERROR, succeeded: RowActionMessages.ARCHIVE_SUCCESS },
      );
    },
  };
}

/** Opens the form with the row, and replaces the row with the form's result. */
export function editItem<T>(form: Type<unknown>): RowAction<T> {
  const overlays = inject(ModalOverlayService);
  const snackBar = inject(SystemAlertSnackBarService);
  return {
    icon: 'sl-edit',
    label: RowActionMessages.EDIT,
    run(row, table) {
      const overlay = overlays.open<T>(form, { data: row, disposeOnNavigation: false });
      overlay.afterClosed.subscribe(({ type, data }) => {
        if (type !== ModalOverlayActionType.SUBMIT) return;
        if (data) table.replaceRow(row, data);
        else table.reload();
        snackBar.success(RowActionMessages.EDIT_SUCCESS);
      });
    },
  };
}
