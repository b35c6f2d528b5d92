import { Component, type TemplateRef, computed, inject, resource, viewChild } from '@angular/core';
import { Router } from '@angular/router';
import type { BellSchedule } from '#generated/bell_schedule';
import { SystemAlertComponent } from '#ui/alert/system-alert-component.ts';
import { SlBtnComponent } from '#ui/button/sl-btn-component.ts';
import { injectCallRunner } from '#ui/failure/inject-call-runner.ts';
import { SlLoadStatusComponent } from '#ui/load-status/sl-load-status-component.ts';
import { SlReportTableComponent } from '#ui/report/sl-report-table-component.ts';
import { createLoadedTable } from '#ui/report/create-loaded-table.ts';
import { SlTagCollectionComponent } from '#ui/tag-collection/sl-tag-collection-component.ts';
import { WeekdayToggleComponent } from '#ui/toggle/weekday-toggle-component.ts';
import { RootService } from '#app/core/loading/root-service.ts';
import { BellSchedulesService } from '../../bell-schedules-service.ts';
import { TermsService } from '../../terms-service.ts';
import { BsLink } from '../bs-link.ts';
import { injectRecordList } from '../inject-record-list.ts';
import { BsScheduleEditComponent } from './bs-schedule-edit-component.ts';
import { BsSchedulesMessages as messages } from './bs-schedules-messages.ts';

/** The Sorla's bell schedules, with their weekdays and terms. */
@Component({
  selector: 'sl-sm-bs-schedules',
  imports: [
    SlBtnComponent,
    SlLoadStatusComponent,
    SlReportTableComponent,
    SlTagCollectionComponent,
    SystemAlertComponent,
    WeekdayToggleComponent,
  ],
  templateUrl: './bs-schedules-component.html',
  styleUrl: '../bs-page.css',
})
export class BsSchedulesComponent {
  private readonly calls = injectCallRunner();
  private readonly root = inject(RootService);
  private readonly schedulesService = inject(BellSchedulesService);
  private readonly termsService = inject(TermsService);
  protected readonly router = inject(Router);
  protected readonly links = BsLink;
  protected readonly messages = messages;

  private readonly days = viewChild.required<TemplateRef<unknown>>('days');
  private readonly tags = viewChild.required<TemplateRef<unknown>>('tags');
  private readonly terms = resource({ loader: () => this.termsService.fetchAll() });
  protected readonly hasNoTerms = computed(
    () => this.terms.hasValue() && !this.terms.value().length,
  );

  protected readonly list = injectRecordList({
    fetchAll: () => this.schedulesService.fetchAll(),
    editor: BsScheduleEditComponent,
    messages,
  });

  protected readonly table = createLoadedTable(this.list.records, {
    idOf: ({ id }) => id,
    columns: () => [
      { key: 'name', header: messages.COLUMN_NAME, tooltip: true },
      {
        key: 'days',
        header: messages.COLUMN_DAYS,
        customWidth: 320,
        isSummary: true,
        template: this.days(),
      },
      { key: 'terms', header: messages.COLUMN_TERMS, template: this.tags() },
    ],
    rowActions: () => [
      { icon: 'sl-copy', label: messages.COPY, run: schedule => this.copySchedule(schedule) },
      { icon: 'sl-edit', label: messages.EDIT, run: ({ id }) => this.list.openEditModal(id) },
    ],
  });

  private async copySchedule(schedule: BellSchedule): Promise<void> {
    // Prevents a double click from copying twice, since the loader covers the page only after a
    // moment.
    if (this.calls.isRunning()) return;
    await this.calls.run(
      async () => {
        const copy = await this.root.addLoadingPromise(this.schedulesService.duplicate(schedule));
        this.list.apply({ action: 'create', data: copy });
      },
      { failed: messages.COPY_ERROR, succeeded: messages.COPIED },
    );
  }
}
