import { NgTemplateOutlet } from '@angular/common';
import { Component, ElementRef, computed, effect, inject, signal, untracked } from '@angular/core';
import { RouterOutlet } from '@angular/router';
import { SystemAlertSnackBarService } from '#ui/alert/system-alert-snack-bar-service.ts';
import { FormDateComponent } from '#ui/date/form-date-component.ts';
import { FormDateRangeComponent } from '#ui/date/form-date-range-component.ts';
import type { DateRange } from '#ui/date-range/date-range.ts';
import { injectCallRunner } from '#ui/failure/inject-call-runner.ts';
import { FiltersFormComponent } from '#ui/filter/filters-form-component.ts';
import { MediaService } from '#ui/media/media-service.ts';
import { ReportViewComponent } from '#ui/report/report-view-component.ts';
import { createReportExport } from '#ui/report/create-report-export.ts';
import { ScrollTargetService } from '#ui/scroll-target/scroll-target-service.ts';
import { FormSelectComponent } from '#ui/select/form-select-component.ts';
import { injectToday } from '#ui/time/inject-today.ts';
import { ToggleGroupComponent } from '#ui/toggle-group/toggle-group-component.ts';
import { ReportPageMessages } from '../report-messages.ts';
import type { ReportTableView } from '../report-page-config.ts';
import { ReportPageService } from '../report-page-service.ts';
import { injectReportScheduling } from '../schedule-report.ts';

/**
 * The frame around a feature's reports, with the report select, dates, filters, export and
 * scheduling.
 */
@Component({
  selector: 'sl-report-page',
  imports: [
    FiltersFormComponent,
    FormDateComponent,
    FormDateRangeComponent,
    FormSelectComponent,
    NgTemplateOutlet,
    ReportViewComponent,
    RouterOutlet,
    ToggleGroupComponent,
  ],
  providers: [ReportPageService],
  templateUrl: './report-page-component.html',
  styleUrl: './report-page-component.css',
})
export class ReportPageComponent {
  private readonly calls = injectCallRunner();
  private readonly snackBar = inject(SystemAlertSnackBarService);
  protected readonly page = inject(ReportPageService);
  protected readonly scheduling = injectReportScheduling();
  protected readonly isMobileView = inject(MediaService).isMobileView;

  protected readonly messages = ReportPageMessages;
  protected readonly today = injectToday();
  protected readonly filter = this.page.reports.filter;
  protected readonly options = this.page.config.reports.map(({ type, label }) => ({
    label,
    value: type,
  }));
  protected readonly range = computed(() => ({
    start: this.filter().startDate,
    end: this.filter().endDate,
  }));
  protected readonly hasFilters = computed(() => Object.keys(this.page.filtersForm()).length > 0);
  protected readonly table = signal<ReportTableView | undefined>(undefined);

  protected readonly export = createReportExport(() => {
    const { exportNotice } = this.page.config;
    const { type, exportType } = this.page.report();
    if (exportNotice) this.snackBar.success(exportNotice);
    return this.page.reports.exportReport(exportType?.(this.filter()) ?? type);
  });

  constructor() {
    const element = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
    const scrollTargets = inject(ScrollTargetService);
    // A row far down in a summary can filter the totals at its top, so scroll there.
    effect(() => {
      this.filter();
      const target = untracked(() => scrollTargets.getScrollTarget(element));
      if (target instanceof HTMLElement) target.scrollTop = 0;
    });
  }

  protected onActivate(report: { readonly table?: ReportTableView }): void {
    this.table.set(report.table);
  }

  protected setRange(range: DateRange | null): void {
    const { start, end } = range ?? {};
    if (start) this.page.setDates({ startDate: start, endDate: end ?? start });
  }

  protected scheduleReport(): void {
    const schedule = () => this.scheduling.scheduleReport(this.page.report().type, this.filter());
    void this.calls.run(schedule, { failed: ReportPageMessages.SCHEDULE_ERROR });
  }
}
