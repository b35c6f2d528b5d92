import { Component, type TemplateRef, computed, inject, resource, viewChild } from '@angular/core';
import { Router } from '@angular/router';
import type { BellSchedule } from '#generated/bell_schedule';
import { SystemAlertComponent } from '#ui/alert';
import { SlBtnComponent } from '#ui/button';
import { injectCallRunner } from '#ui/failure';
import { SlLoadStatusComponent } from '#ui/load-status';
import { SlReportTableComponent, createLoadedTable } from '#ui/report';
import { SlTagCollectionComponent } from '#ui/tag-collection';
import { WeekdayToggleComponent } from '#ui/toggle';
import { RootService } from '#app/core/loading';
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
    // The loader takes a moment to cover the page, so a double click gets through.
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
