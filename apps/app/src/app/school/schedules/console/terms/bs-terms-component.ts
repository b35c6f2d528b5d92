import { Component, type TemplateRef, computed, inject, resource, viewChild } from '@angular/core';
import { Router } from '@angular/router';
import { fromDate } from '#domain/date/proto-date-converters.ts';
import { dayNumber } from '#domain/schedule/term-dates.ts';
import type { Term } from '#generated/term';
import { SystemAlertComponent } from '#ui/alert/system-alert-component.ts';
import { SlLoadStatusComponent } from '#ui/load-status/sl-load-status-component.ts';
import { SlReportTableComponent } from '#ui/report/sl-report-table-component.ts';
import { createLoadedTable } from '#ui/report/create-loaded-table.ts';
import { SlTagCollectionComponent } from '#ui/tag-collection/sl-tag-collection-component.ts';
import { BellSchedulesService } from '../../bell-schedules-service.ts';
import { TermsService } from '../../terms-service.ts';
import { BsLink } from '../bs-link.ts';
import { injectRecordList } from '../inject-record-list.ts';
import { BsTermsEditComponent } from './bs-terms-edit-component.ts';
import { BsTermsMessages as messages } from './bs-terms-messages.ts';

const startOf = ({ startDate }: Term) => (startDate ? dayNumber(startDate) : Number.MAX_VALUE);

/** The terms from the SIS, with the bell schedules that each of them uses. */
@Component({
  selector: 'sl-sm-bs-terms',
  imports: [
    SlLoadStatusComponent,
    SlReportTableComponent,
    SlTagCollectionComponent,
    SystemAlertComponent,
  ],
  templateUrl: './bs-terms-component.html',
  styleUrl: '../bs-page.css',
})
export class BsTermsComponent {
  private readonly schedulesService = inject(BellSchedulesService);
  private readonly termsService = inject(TermsService);
  protected readonly router = inject(Router);
  protected readonly links = BsLink;
  protected readonly messages = messages;

  private readonly tags = viewChild.required<TemplateRef<unknown>>('tags');
  private readonly schedules = resource({ loader: () => this.schedulesService.fetchAll() });
  protected readonly hasNoSchedules = computed(
    () => this.schedules.hasValue() && !this.schedules.value().length,
  );

  protected readonly list = injectRecordList({
    fetchAll: () => this.termsService.fetchAll(),
    editor: BsTermsEditComponent,
    messages,
  });
  private readonly terms = computed(() =>
    this.list.records().toSorted((a, b) => startOf(a) - startOf(b)),
  );

  protected readonly table = createLoadedTable(this.terms, {
    idOf: ({ id }) => id,
    columns: () => [
      {
        key: 'sourcedId',
        header: messages.COLUMN_SHORT_CODE,
        headerTooltip: messages.COLUMN_SHORT_CODE_TOOLTIP,
      },
      { key: 'title', header: messages.COLUMN_NAME, isTitle: true },
      {
        key: 'startDate',
        header: messages.COLUMN_START,
        type: 'date',
        isSummary: true,
        accessorFn: ({ startDate }) => startDate && fromDate(startDate),
      },
      {
        key: 'endDate',
        header: messages.COLUMN_END,
        type: 'date',
        isSummary: true,
        accessorFn: ({ endDate }) => endDate && fromDate(endDate),
      },
      { key: 'bellSchedules', header: messages.COLUMN_SCHEDULES, template: this.tags() },
    ],
    rowActions: () => [
      { icon: 'sl-edit', label: messages.EDIT, run: ({ id }) => this.list.openEditModal(id) },
    ],
  });
}
