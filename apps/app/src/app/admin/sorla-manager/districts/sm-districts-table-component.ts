/*
 * Lists the districts with a search, an export and a form for adding or editing. The list loads
 * through the districts service, which may answer from its cache, and the search then filters the
 * loaded rows without another request. Closing the form refreshes the list, and because a
 * successful change has cleared the cache, the refresh brings the new data.
 */
import { Component, computed, inject, signal } from '@angular/core';
import { AppRuntimeService } from '#platform/device/app-runtime-service.ts';
import { SlBtnComponent } from '#ui/button/sl-btn-component.ts';
import { injectCallRunner } from '#ui/failure/inject-call-runner.ts';
import { ModalOverlayService } from '#ui/overlay/modal-overlay-service.ts';
import { SlReportTableComponent } from '#ui/report/sl-report-table-component.ts';
import { SlNavsearchComponent } from '#ui/search-field/sl-navsearch-component.ts';
import { createListTable } from '../create-list-table.ts';
import { type District, DistrictsService } from './districts-service.ts';
import { SmDistrictFormComponent } from './sm-district-form-component.ts';
import { SmDistrictsMessages as messages } from './sm-districts-messages.ts';

/** The table of all districts, for super administrators. */
@Component({
  selector: 'sl-sm-districts-table',
  imports: [SlBtnComponent, SlNavsearchComponent, SlReportTableComponent],
  template: `
    <div class="toolbar">
      <div class="toolbar">
        <sl-navsearch
          [placeholder]="messages.SEARCH"
          [pause]="300"
          (onSearch)="search.set($event)"
        />
        <span class="spacer"></span>
        @if (canExport) {
          <sl-btn
            variant="text"
            icon="sl-export"
            [loading]="calls.isRunning()"
            (pressed)="export()"
          >
            {{ messages.EXPORT_BTN }}
          </sl-btn>
        }
      </div>
      <div class="page-actions">
        <sl-btn icon="sl-add" (pressed)="onEditClick()">{{ messages.ADD_DISTRICT_BTN }}</sl-btn>
      </div>
    </div>
    <sl-report-table
      [dataSourceService]="list.table"
      [noResultsTitle]="messages.NO_RESULTS_TITLE"
      [errorTitle]="messages.LIST_ERROR"
    />
  `,
  styleUrl: '../console-page.css',
})
export class SmDistrictsTableComponent {
  private readonly districts = inject(DistrictsService);
  private readonly overlays = inject(ModalOverlayService);
  /**
   * Runs the export and tells its button whether it is still in progress.
   */
  protected readonly calls = injectCallRunner();

  protected readonly messages = messages;
  /**
   * The export button is left out in the native app.
   */
  protected readonly canExport = !inject(AppRuntimeService).isNativeApp();
  /**
   * The search field sets this after its pause, and the test of the list reads it.
   */
  protected readonly search = signal('');

  protected readonly list = createListTable<District>({
    load: () => this.districts.fetchAll(),
    test: computed(() => {
      // Spaces around the text and its case do not matter: " NoR " becomes "nor" and finds
      // "North". An empty text is part of every string, so all districts are shown.
      const text = this.search().trim().toLowerCase();
      return ({ name, hubspotId }) =>
        [name, hubspotId].some(one => one.toLowerCase().includes(text));
    }),
    idOf: ({ id }) => id,
    sort: { active: 'name', direction: 'asc' },
    // The column keys below must be names of District fields, because the key is used to read the
    // sort value.
    sortValueOf: key => district => district[key as keyof District],
    columns: () => [
      { key: 'name', header: messages.COL_NAME, width: 'flex-large', sort: true, tooltip: true },
      { key: 'hubspotId', header: messages.COL_HUBSPOT, sort: true },
    ],
    rowActions: () => [
      { icon: 'sl-edit', label: messages.COL_EDIT, run: ({ id }) => this.onEditClick(id) },
    ],
  });

  /**
   * Without an ID, the form creates a district. The list is refreshed after any kind of closing,
   * including a cancelled one, which can then be answered from the cache.
   */
  protected onEditClick(id?: number): void {
    this.overlays
      .open(SmDistrictFormComponent, { data: { id } })
      .afterClosed.subscribe(() => this.list.refresh());
  }

  protected export(): void {
    // The runner shows the message if the export fails, so the returned promise is not awaited
    // here.
    void this.calls.run(() => this.districts.export(), {
      failed: messages.EXPORT_ERROR,
      onlyReads: true,
    });
  }
}
