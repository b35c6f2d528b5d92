import { NgTemplateOutlet } from '@angular/common';
import {
  Component,
  ElementRef,
  type TemplateRef,
  afterEveryRender,
  computed,
  contentChild,
  inject,
  input,
  signal,
  viewChild,
} from '@angular/core';
import { injectVirtualRows } from './inject-virtual-rows.ts';
import type { StreamEntry } from '#wire/live-list/item-list.ts';
import type { ListSource } from './list-source.ts';
import { readOn } from './read-on.ts';
import { SlFeedItemComponent } from './sl-feed-item-component.ts';
import { SlStreamItemDirective, type StreamItemTemplate } from './sl-stream-item-directive.ts';
import { SlVirtualRowDirective } from './sl-virtual-row-directive.ts';

/** Shows a list of any length. It renders only the visible entries and loads more near the end. */
@Component({
  selector: 'sl-virtual-feed',
  imports: [NgTemplateOutlet, SlFeedItemComponent, SlVirtualRowDirective],
  templateUrl: './sl-virtual-feed-component.html',
  styleUrl: './sl-virtual-feed-component.css',
  host: {
    '[class.sl-horizontal]': 'horizontal()',
    '[class.sl-grid]': 'grid()',
    '[attr.tabindex]': 'horizontal() ? 0 : null',
  },
})
export class SlVirtualFeedComponent<T> {
  readonly source = input.required<ListSource<T>>();
  /** The template of an entry. It can also be projected as an `slStreamItem`. */
  readonly template = input<StreamItemTemplate<T>>();
  readonly bufferAmount = input(5);
  readonly loadThreshold = input(5);
  /** Shows the items in one horizontally scrolling row, which has the height of its container. */
  readonly horizontal = input(false);
  /** Shows the items as tiles, as many in a row as fit. */
  readonly grid = input(false);
  readonly extraHeadItems = input<readonly TemplateRef<unknown>[]>([]);
  readonly extraTailItems = input<readonly TemplateRef<unknown>[]>([]);

  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private readonly container = viewChild.required<ElementRef<HTMLElement>>('container');
  private readonly item = contentChild<SlStreamItemDirective<T>>(SlStreamItemDirective);
  protected readonly itemTemplate = computed(() => this.template() ?? this.item()!.template);
  protected readonly columns = signal(1);

  protected readonly rows = injectVirtualRows({
    entries: () => this.source().entries(),
    columns: this.columns,
    subject: () => this.source().shownFilter?.(),
    estimatedSize: 120,
    bufferAmount: this.bufferAmount,
    container: () => this.container().nativeElement,
    scroller: () => (this.horizontal() ? this.host : undefined),
    horizontal: this.horizontal,
  });

  constructor() {
    readOn(this.source, this.rows.lastVisible, this.loadThreshold);
    afterEveryRender({ read: () => this.fitColumns() });
  }

  protected entriesOf(row: number): readonly StreamEntry<T>[] {
    const first = row * this.columns();
    return this.source()
      .entries()
      .slice(first, first + this.columns());
  }

  /** Calculates how many tiles fit into a row. */
  private fitColumns(): void {
    const container = this.container().nativeElement;
    const tile = this.grid() && container.querySelector('sl-feed-item');
    const fitting = tile ? Math.floor(container.clientWidth / tile.clientWidth) : 1;
    this.columns.set(Math.max(1, fitting));
  }
}
