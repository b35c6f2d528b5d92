import { DecimalPipe } from '@angular/common';
import {
  Component,
  ElementRef,
  Injector,
  afterNextRender,
  computed,
  inject,
  input,
  linkedSignal,
  output,
} from '@angular/core';
import { SlBtnComponent } from '../button/sl-btn-component.ts';
import { SlPressComponent } from '../press/sl-press-component.ts';
import { ScrollTargetService } from '../scroll-target/scroll-target-service.ts';
import { pageButtons } from './page-buttons.ts';
import type { PageEvent } from './page-of.ts';
import { PaginatorMessages } from './paginator-messages.ts';

/**
 * The page buttons below a table. For rows that are all in memory, `pageOf` returns those of a
 * page.
 */
@Component({
  selector: 'sl-paginator',
  imports: [DecimalPipe, SlBtnComponent, SlPressComponent],
  templateUrl: './sl-paginator-component.html',
  styleUrl: './sl-paginator-component.css',
})
export class SlPaginatorComponent {
  private readonly element = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private readonly injector = inject(Injector);
  private readonly scrollTargets = inject(ScrollTargetService);

  /** The number of rows on all pages. */
  readonly length = input(0);
  readonly pageSizeOptions = input<readonly number[]>([100, 200, 500]);
  readonly pageIndex = input(0);
  /** Defaults to the first of the options. */
  readonly pageSize = input<number>();
  /** Names the buttons for analytics and tests. */
  readonly id = input<string>();

  readonly page = output<PageEvent>();

  readonly messages = PaginatorMessages;
  protected readonly size = linkedSignal(() => this.pageSize() ?? this.pageSizeOptions()[0]!);
  protected readonly totalPages = computed(() => Math.ceil(this.length() / this.size()));
  /** The page that the user opened. While a search leaves fewer pages, the last one is shown. */
  private readonly wantedIndex = linkedSignal(() => this.pageIndex());
  protected readonly index = computed(() =>
    Math.max(0, Math.min(this.wantedIndex(), this.totalPages() - 1)),
  );
  protected readonly firstRow = computed(() => this.index() * this.size() + 1);
  protected readonly lastRow = computed(() =>
    Math.min((this.index() + 1) * this.size(), this.length()),
  );
  protected readonly isOnLastPage = computed(() => this.index() >= this.totalPages() - 1);
  protected readonly buttons = computed(() => pageButtons(this.totalPages(), this.index()));

  /**
   * Called by a skip link above the rows. Focuses a button that changes the page, if there is one.
   */
  focus(): void {
    const find = (selector: string) => this.element.querySelector<HTMLElement>(selector);
    (find('[aria-current]') ?? find('select'))?.focus();
  }

  protected setPage(pageIndex: number): void {
    this.wantedIndex.set(pageIndex);
    this.page.emit({ pageIndex, pageSize: this.size() });
    afterNextRender({ mixedReadWrite: () => this.showFirstRow() }, { injector: this.injector });
  }

  /** The buttons are below the rows, so the user would otherwise see the end of the new page. */
  private showFirstRow(): void {
    const rows = this.element.previousElementSibling;
    const scroller = this.scrollTargets.getScrollTarget(this.element);
    const top = scroller instanceof HTMLElement ? scroller.getBoundingClientRect().top : 0;
    if (rows && rows.getBoundingClientRect().top < top) rows.scrollIntoView();
  }

  protected setPageSize(pageSize: number): void {
    this.size.set(pageSize);
    this.setPage(0);
  }
}
