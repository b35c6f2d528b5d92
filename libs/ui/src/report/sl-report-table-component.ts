import { NgTemplateOutlet } from '@angular/common';
import {
  Component,
  DestroyRef,
  ElementRef,
  Injector,
  type TemplateRef,
  afterNextRender,
  afterRenderEffect,
  booleanAttribute,
  computed,
  contentChild,
  effect,
  inject,
  input,
  signal,
  untracked,
  viewChild,
  viewChildren,
} from '@angular/core';
import { isDeepEqual } from '#domain/equal/is-deep-equal.ts';
import { announceResults } from '../announce/announce-results.ts';
import { SlBtnComponent } from '../button/sl-btn-component.ts';
import { FormCheckboxComponent } from '../checkbox/form-checkbox-component.ts';
import { SlEmptyStateComponent } from '../empty-state/sl-empty-state-component.ts';
import { SlVirtualRowDirective } from '../list/sl-virtual-row-directive.ts';
import { injectVirtualRows } from '../list/inject-virtual-rows.ts';
import { SlFailureComponent } from '../load-status/sl-failure-component.ts';
import { MediaService } from '../media/media-service.ts';
import type { PageEvent } from '../paginator/page-of.ts';
import { SlPaginatorComponent } from '../paginator/sl-paginator-component.ts';
import { ScrollTargetService } from '../scroll-target/scroll-target-service.ts';
import type { Selection } from '../selection/create-selection.ts';
import { SlPlaceholderSkeletonComponent } from '../skeleton/sl-placeholder-skeleton-component.ts';
import { SlSortHeaderComponent } from '../sort/sl-sort-header-component.ts';
import { SlSpinnerComponent } from '../spinner/sl-spinner-component.ts';
import { SlTooltipComponent } from '../text/sl-tooltip-component.ts';
import type { ReportTable } from './create-report-table.ts';
import { ReportTableMessages } from './report-messages.ts';
import { SlReportRowComponent } from './sl-report-row-component.ts';
import { columnsInView } from './layout-columns.ts';

/** In rem, as in the styles. */
const SELECT_WIDTH = 3.375;

const isSameList = <T>(a: readonly T[], b: readonly T[]) =>
  a.length === b.length && a.every((item, index) => item === b[index]);

/**
 * Shows a report. The headers sort it, and its rows can have a selection and actions. On phones the
 * rows are cards.
 */
@Component({
  selector: 'sl-report-table',
  imports: [
    FormCheckboxComponent,
    NgTemplateOutlet,
    SlBtnComponent,
    SlEmptyStateComponent,
    SlFailureComponent,
    SlPaginatorComponent,
    SlPlaceholderSkeletonComponent,
    SlReportRowComponent,
    SlSortHeaderComponent,
    SlSpinnerComponent,
    SlTooltipComponent,
    SlVirtualRowDirective,
  ],
  templateUrl: './sl-report-table-component.html',
  styleUrl: './sl-report-table-component.css',
  host: {
    class: 'sl-table-card',
    '[class.full-height]': 'disableMaxHeight()',
    '[class.cards]': 'isCards()',
  },
})
export class SlReportTableComponent<T> {
  readonly dataSourceService = input.required<ReportTable<T>>();
  /** Lets the user select rows. The template `actionBar` contains the actions for them. */
  readonly actionService = input<Selection<T>>();
  readonly selectable = input(true, { transform: booleanAttribute });
  readonly selectionMessage = input<string>();
  readonly sortable = input(true, { transform: booleanAttribute });
  readonly showPaginator = input(true, { transform: booleanAttribute });
  readonly pageSizeOptions = input<readonly number[]>([100, 200, 500]);
  /** Set this to false to show no message if there are no rows. */
  readonly visible = input(true, { transform: booleanAttribute });
  readonly noResultsTitle = input<string>(ReportTableMessages.EMPTY_TITLE);
  readonly noResultsMessage = input<string>();
  readonly errorTitle = input<string>(ReportTableMessages.ERROR_TITLE);
  /** Lets the page scroll the rows instead of the table. */
  readonly disableMaxHeight = input(false, { transform: booleanAttribute });
  /** On phones, opening a card closes the one that was open. */
  readonly oneOpenCard = input(false, { transform: booleanAttribute });
  /** Selects the rows to show. */
  readonly filterFn = input<(row: T) => boolean>(() => true);
  /** The ID of a row. The table scrolls to it whenever the row appears. */
  readonly startRowId = input<string>();

  private readonly injector = inject(Injector);
  private readonly scrollTargets = inject(ScrollTargetService);
  protected readonly table = computed(() => this.dataSourceService());
  protected readonly messages = ReportTableMessages;
  protected readonly skeletonLines = Array.from({ length: 8 }, (_, line) => line);
  protected readonly actionBar = contentChild<TemplateRef<unknown>>('actionBar');
  protected readonly isCards = inject(MediaService).isMobileView;
  protected readonly selection = computed(() =>
    this.selectable() ? this.actionService() : undefined,
  );

  protected readonly entries = computed(() => {
    const { rows, idOf } = this.table();
    const shown = rows().filter(this.filterFn());
    return shown.map(item => ({ itemId: String(idOf(item)), item }));
  });
  private readonly subject = computed(
    () => {
      const { filter, sort, offset, limit, returns } = this.table();
      return [filter(), sort(), offset(), limit(), returns()];
    },
    { equal: isDeepEqual },
  );
  private readonly wrapper = viewChild.required<ElementRef<HTMLElement>>('wrapper');
  private readonly bulkActions = viewChild<ElementRef<HTMLElement>>('bulkActions');
  private readonly body = viewChild.required<ElementRef<HTMLElement>>('body');
  protected readonly rows = injectVirtualRows({
    entries: this.entries,
    subject: this.subject,
    estimatedSize: 52,
    bufferAmount: () => 5,
    container: () => this.body().nativeElement,
    scroller: () =>
      this.isCards() || this.disableMaxHeight() ? undefined : this.wrapper().nativeElement,
  });
  /** In rem. */
  protected readonly boxWidth = signal(Infinity);
  /** In rem. */
  private readonly scrollLeft = signal(0);
  protected readonly paginator = viewChild(SlPaginatorComponent);
  private readonly cards = viewChildren<SlReportRowComponent<T>>(SlReportRowComponent);

  constructor() {
    const startIndex = computed(() =>
      this.entries().findIndex(({ itemId }) => itemId === this.startRowId()),
    );
    afterRenderEffect(() => {
      const index = startIndex();
      if (index >= 0) untracked(() => this.rows.scrollToRow(index));
    });

    const element = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
    let rem = 16;
    // A listener in the template would check the whole table at every scroll event.
    element.addEventListener(
      'scroll',
      () => this.scrollLeft.set(this.wrapper().nativeElement.scrollLeft / rem),
      { capture: true },
    );
    if ('ResizeObserver' in globalThis) {
      const observer = new ResizeObserver(() => {
        rem = parseFloat(getComputedStyle(document.documentElement).fontSize);
        // Always leaves room for a scroll bar, so that columns don't change when it appears.
        if (element.clientWidth) this.boxWidth.set(element.clientWidth / rem - 1);
      });
      observer.observe(element);
      inject(DestroyRef).onDestroy(() => observer.disconnect());
    }

    afterRenderEffect(() => {
      const bar = this.bulkActions()?.nativeElement;
      const hasRoom = () => !bar || bar.scrollWidth <= bar.clientWidth;
      this.boxWidth();
      this.selection()?.selectionSize();
      // Measures the buttons in their usual place beside the count.
      element.classList.remove('crowded');
      element.classList.toggle('crowded', this.isCards() && !hasRoom());
    });

    announceResults(() => {
      const { error, filter, pageToken, tableLoading } = this.table();
      return { filter: filter(), count: pageToken(), isPending: tableLoading() || !!error() };
    });

    effect(() =>
      this.table().room.set(this.isCards() ? Infinity : this.boxWidth() - this.fixedWidth()),
    );
  }

  protected readonly actionsWidth = computed(() => this.table().rowActions().length * 2.25 + 2);
  private readonly fixedWidth = computed(
    () => this.actionsWidth() + (this.selection() ? SELECT_WIDTH : 0),
  );
  private readonly layout = computed(() => this.table().layout());
  /** Stays the same while only the widths change, so that resizing doesn't rebuild the cells. */
  protected readonly columns = computed(() => this.layout().columns, { equal: isSameList });
  protected readonly drawn = computed(
    () =>
      this.isCards()
        ? columnsInView(this.columns(), 0, Infinity)
        : columnsInView(this.columns(), this.scrollLeft(), this.boxWidth()),
    { equal: (a, b) => isSameList(a.columns, b.columns) && isDeepEqual(a.skipped, b.skipped) },
  );
  protected readonly widths = computed(() => this.layout().widths);
  /** The position of the title column while the table scrolls sideways, in rem. */
  protected readonly titleLeft = computed(() => (this.selection() ? SELECT_WIDTH : 0));
  protected readonly titleWidth = computed(
    () => this.widths()[this.columns().findIndex(({ isTitle }) => isTitle)] ?? 0,
  );
  protected readonly minWidth = computed(() => this.layout().minWidth + this.fixedWidth());

  protected openCard(card: SlReportRowComponent<T>): void {
    if (!this.oneOpenCard()) return;
    const topOf = () => card.element.getBoundingClientRect().top;
    const top = topOf();
    for (const other of this.cards()) if (other !== card) other.isOpen.set(false);
    // Keeps the pressed card in its place when one above it becomes shorter.
    const scroller = this.scrollTargets.getScrollTarget(card.element);
    const keepPlace = () => scroller.scrollBy({ top: topOf() - top, behavior: 'instant' });
    afterNextRender({ mixedReadWrite: keepPlace }, { injector: this.injector });
  }

  protected describe(selection: Selection<T>): string {
    const count = selection.selectionSize();
    const hidden = selection.hiddenCount();
    if (hidden) return ReportTableMessages.SELECTED_HIDDEN(count, hidden);
    const isPage = selection.isAllSelected() && count === this.entries().length;
    return isPage && count < this.table().pageToken()
      ? ReportTableMessages.SELECTED_PAGE(count)
      : ReportTableMessages.SELECTED(count);
  }

  protected turnPage({ pageIndex, pageSize }: PageEvent): void {
    this.table().setLimitAndOffset(pageSize, pageIndex * pageSize);
  }
}
