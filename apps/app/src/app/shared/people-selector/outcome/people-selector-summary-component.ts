/*
 * Lists the outcome for each person and lets the user pick refused people for another try. The
 * entries are first merged into one row per person, and the table, the error count and the
 * selection all work on these rows. Sorting and paging only change what is shown, not what is
 * selected. Submitting closes the overlay with the picked hashes, while closing passes none,
 * usually after a confirmation. The export goes back to the unmerged entries.
 */
import { Component, computed, inject, signal } from '@angular/core';
import { SystemAlertComponent } from '#ui/alert/system-alert-component.ts';
import { SystemAlertModalService } from '#ui/alert-modal/system-alert-modal-service.ts';
import { SystemAlertModalType } from '#ui/alert-modal/system-alert-modal-data.ts';
import { SlBtnComponent } from '#ui/button/sl-btn-component.ts';
import { FormCheckboxComponent } from '#ui/checkbox/form-checkbox-component.ts';
import { MODAL_OVERLAY_DATA, ModalOverlayActionType } from '#ui/overlay/modal-overlay-config.ts';
import { ModalOverlayRef } from '#ui/overlay/modal-overlay-ref.ts';
import { SlOverlayPrimaryComponent } from '#ui/overlay/sl-overlay-primary-component.ts';
import { SlPaginatorComponent } from '#ui/paginator/sl-paginator-component.ts';
import { pageOf } from '#ui/paginator/page-of.ts';
import { createSelection } from '#ui/selection/create-selection.ts';
import { SlSortHeaderComponent, type Sort } from '#ui/sort/sl-sort-header-component.ts';
import { sortRows } from '#ui/sort/sort-rows.ts';
import { SlTagComponent } from '#ui/tag/sl-tag-component.ts';
import { SlAdvancedTooltipComponent } from '#ui/tooltip/sl-advanced-tooltip-component.ts';
import { injectExport } from '../inject-export.ts';
import { PeopleSelectorMessages } from '../people-selector-messages.ts';
import { FIRST_PAGE, PAGE_SIZES } from '../table/table-rows.ts';
import type { PeopleSelectorSummaryData, PeopleSelectorSummaryEntry } from '../outcome-data.ts';
import { PeopleSelectorSummaryMessages as messages } from './outcome-messages.ts';

/**
 * Shows the result for each person. Closes with the hashes of the refused people whom the user
 * picks for another try.
 */
@Component({
  selector: 'sl-ps-summary',
  imports: [
    FormCheckboxComponent,
    SlAdvancedTooltipComponent,
    SlBtnComponent,
    SlOverlayPrimaryComponent,
    SlPaginatorComponent,
    SlSortHeaderComponent,
    SlTagComponent,
    SystemAlertComponent,
  ],
  templateUrl: './people-selector-summary-component.html',
  styleUrls: ['../table/people-table.css', './people-selector-summary-component.css'],
})
export class PeopleSelectorSummaryComponent {
  private readonly modals = inject(SystemAlertModalService);
  private readonly overlay = inject<ModalOverlayRef<string[]>>(ModalOverlayRef);
  protected readonly data = inject<PeopleSelectorSummaryData>(MODAL_OVERLAY_DATA);
  /**
   * Has to run in a field initializer, since it injects services. It is undefined where files
   * can't be saved.
   */
  protected readonly saveTable = injectExport();
  protected readonly messages = messages;
  protected readonly pageSizes = PAGE_SIZES;

  protected readonly rows = mergeByPerson(this.data.errorsData);
  /**
   * Counts people, not reasons: someone refused for two reasons counts once.
   */
  protected readonly errorCount = this.rows.filter(({ status }) => status === 'error').length;
  /**
   * Computed once, as the data doesn't change while the summary is open. `rows` and `data` must be
   * initialized before it.
   */
  private readonly selectable = this.rows.filter(row => this.isSelectable(row));
  protected readonly selection = createSelection(
    () => this.selectable,
    ({ hash }) => hash,
  );

  /** Refused people come first, since the user has to decide about them. */
  protected readonly sort = signal<Sort | undefined>({ active: 'status', direction: 'asc' });
  protected readonly page = signal(FIRST_PAGE);
  /**
   * Sorts all rows before cutting out the page, so that the order holds across pages and not just
   * within one.
   */
  protected readonly shown = computed(() => pageOf(sortRows(this.rows, this.sort()), this.page()));

  protected isSelectable({ status, readonly }: PeopleSelectorSummaryEntry): boolean {
    // A display-only summary makes no row selectable, and so leaves the selection empty.
    return !this.data.displayOnly && status === 'error' && !readonly;
  }

  protected masterToggle(): void {
    // A partial selection is completed first. Only a full one is cleared.
    if (this.selection.isAllSelected()) this.selection.clearSelection();
    else this.selection.selectAll();
  }

  protected submit(): void {
    const hashes = this.selection.selection().map(({ hash }) => hash);
    this.overlay.close(ModalOverlayActionType.SUBMIT, hashes);
  }

  protected async close(): Promise<void> {
    // The confirmation is skipped if the data disables it. Otherwise the overlay stays open until
    // the user has answered, and remains open if they go back.
    const mayClose =
      !!this.data.disableCloseConfirmDialog ||
      (await this.modals.confirm({
        modalType: SystemAlertModalType.WARNING,
        confirmActionBtn: PeopleSelectorMessages.CONFIRM,
        heading: messages.CLOSE_HEADING(this.selectable.length),
        message: messages.CLOSE_MESSAGE,
        closeBtn: messages.BUTTON_LABEL_BACK,
        disableClose: true,
      }));
    if (mayClose) this.overlay.close(ModalOverlayActionType.CLOSE);
  }

  protected exportList(): void {
    const { errorsData, title } = this.data;
    const header: string[] = [
      messages.COL_LABEL_STATUS,
      messages.COL_LABEL_NAME,
      messages.COL_LABEL_REASON,
    ];
    // The description column gets a heading only if at least one entry has a description.
    if (errorsData.some(one => one.reasonDescriptions)) header.push(messages.COL_LABEL_DESCRIPTION);
    // Writes one line per entry with all of its reasons, whereas the table has one row per person.
    // Someone with two entries therefore appears twice.
    const rows = errorsData.map(one => [
      one.status,
      one.name,
      one.reasons.join(),
      one.reasonDescriptions,
    ]);
    // Does nothing where saving is not available.
    void this.saveTable?.(header, rows, title);
  }
}

/**
 * Combines the entries by hash, keeping the order in which people first appear. Name, status and
 * the other plain fields come from a person's first entry.
 */
function mergeByPerson(entries: readonly PeopleSelectorSummaryEntry[]) {
  const rows = new Map<string, PeopleSelectorSummaryEntry>();
  for (const entry of entries) {
    // Starts with empty lists, because the first entry's own reason and tooltip are added below
    // like those of later entries. Otherwise they would appear twice.
    const row = rows.get(entry.hash) ?? { ...entry, reasons: [], advancedTooltip: [] };
    rows.set(entry.hash, {
      ...row,
      reasons: [...row.reasons, ...entry.reasons.slice(0, 1)],
      // If one reason can't be overridden, neither can the whole row.
      readonly: !!row.readonly || !!entry.readonly,
      advancedTooltip: [...(row.advancedTooltip ?? []), ...(entry.advancedTooltip ?? [])],
    });
  }
  return [...rows.values()];
}
