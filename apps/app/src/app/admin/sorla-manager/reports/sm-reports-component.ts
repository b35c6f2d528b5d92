/*
 * Shows activity counts as tiles, with a chart of the selected one, for a chosen date range and
 * set of filters. The state lives in a reports service that this component provides itself, so it
 * begins anew with each instance. The form and the date range write to signals of that service,
 * and a request then reads them from there. The computed values convert the service's range and
 * graph to the shapes that the date field and the chart expect.
 */
import { Component, computed, inject } from '@angular/core';
import { FormField, form } from '@angular/forms/signals';
import { endOfYesterday } from 'date-fns';
import { SlBtnComponent } from '#ui/button/sl-btn-component.ts';
import { SlBarChartComponent } from '#ui/chart/sl-bar-chart-component.ts';
import { SlCollapsibleComponent } from '#ui/collapsible/sl-collapsible-component.ts';
import { SlCountTileComponent } from '#ui/count-tile/sl-count-tile-component.ts';
import { FormDateRangeComponent } from '#ui/date/form-date-range-component.ts';
import type { DateRange } from '#ui/date-range/date-range.ts';
import { DatePresetValue } from '#ui/date-range/default-date-presets.ts';
import { SlLoadStatusComponent } from '#ui/load-status/sl-load-status-component.ts';
import { MediaService } from '#ui/media/media-service.ts';
import { FormSelectComponent } from '#ui/select/form-select-component.ts';
import { AnalyticsService } from '#app/core/analytics/analytics-service.ts';
import { SorlaFacade } from '#app/session/sorla-facade.ts';
import { SorlaSwitcherDirective } from '#app/session/sorla-switcher/sorla-switcher-directive.ts';
import { SmDataService } from '../sm-data-service.ts';
import { SmDataStatusComponent } from '../sm-data-status-component.ts';
import {
  MODULE_LABELS,
  STATE_OPTIONS,
  STATUS_LABELS,
  optionsOf,
} from '../sorla-manager-constants.ts';
import { SM_REPORT_TILES } from './sm-report-tiles.ts';
import { SmReportsMessages as messages } from './sm-reports-messages.ts';
import { SmReportsService } from './sm-reports-service.ts';

/** Six counts of the activity in the Sorla, and a chart of one of them. */
@Component({
  selector: 'sl-sm-reports',
  imports: [
    FormDateRangeComponent,
    FormField,
    FormSelectComponent,
    SlBarChartComponent,
    SlBtnComponent,
    SlCollapsibleComponent,
    SlCountTileComponent,
    SlLoadStatusComponent,
    SmDataStatusComponent,
    SorlaSwitcherDirective,
  ],
  providers: [SmReportsService],
  templateUrl: './sm-reports-component.html',
  styleUrls: ['../console-page.css', './sm-reports-component.css'],
})
export class SmReportsComponent {
  private readonly analytics = inject(AnalyticsService);
  private readonly data = inject(SmDataService);
  /**
   * Read once when the component is created, so a Sorla must already be loaded in the session by
   * then.
   */
  private readonly sorla = inject(SorlaFacade).sorlaInfo()!;
  protected readonly isMobileView = inject(MediaService).isMobileView;
  protected readonly service = inject(SmReportsService);

  protected readonly messages = messages;
  protected readonly tiles = SM_REPORT_TILES;
  /**
   * Fixed when the component is created.
   */
  protected readonly yesterday = endOfYesterday();
  protected readonly datePresets = [
    DatePresetValue.LAST_MONTH,
    DatePresetValue.LAST_WEEK,
    DatePresetValue.YESTERDAY,
    DatePresetValue.CURRENT_SCHOOL_YEAR,
  ];
  /**
   * The form edits the service's own signal, so the chosen filters need no copying before a
   * request.
   */
  protected readonly filters = form(this.service.filters);
  /** The search replaces this option with its results. */
  protected readonly currentSorla = [{ label: this.sorla.name, value: this.sorla.hash }];
  // prettier-ignore
  protected readonly selects = computed(() => [
    { field: 'partner', placeholder: messages.PARTNER, options: byName(this.data.partnerOptions()) },
    { field: 'modules', placeholder: messages.MODULE, options: optionsOf(MODULE_LABELS), multiple: true },
    { field: 'district', placeholder: messages.DISTRICT, options: byName(this.data.districtOptions()) },
    { field: 'state', placeholder: messages.STATE, options: STATE_OPTIONS },
    { field: 'status', placeholder: messages.STATUS, options: optionsOf(STATUS_LABELS), multiple: true },
  ]);

  /**
   * The service names the ends startDate and endDate, while the date field uses start and end.
   * setRange converts in the other direction.
   */
  protected readonly range = computed(() => {
    const { startDate: start, endDate: end } = this.service.range();
    return { start, end };
  });
  /**
   * The chart takes a list of datasets, and here it has one, in the color of the selected tile.
   * While there is no graph its data is empty, so the chart has no bars.
   */
  protected readonly datasets = computed(() => [
    {
      label: '',
      backgroundColor: this.service.tile().color,
      data: this.service.graph()?.values ?? [],
    },
  ]);

  protected setRange(range: DateRange | null): void {
    const { start, end } = range ?? {};
    // A cleared range or one without a start is ignored. The last range and its report stay in
    // place.
    if (!start) return;
    // A start without an end means a single day: choosing only May 3 gives a range from May 3 to
    // May 3. The range must be set before the request, which takes no arguments and relies on the
    // service's state.
    this.service.range.set({ startDate: start, endDate: end ?? start });
    this.service.getReportsData();
  }

  /**
   * Changed filters are requested when they are applied, unlike a new date range, which is
   * requested at once. Only this path sends the analytics event.
   */
  protected applyFilter(): void {
    this.service.getReportsData();
    this.analytics.sendManagerReport({ managerType: 'sorla' });
  }
}

/** The report identifies partners and districts by their names. */
const byName = (options: readonly { readonly label: string }[]) =>
  options.map(({ label }) => ({ label, value: label }));
