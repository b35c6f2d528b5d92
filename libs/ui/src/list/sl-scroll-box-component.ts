/*
 * Renders only the rows near the visible part of a box that scrolls by itself. The virtual rows
 * work on positions, not on the items: they return indexes and gaps, and the template looks up the
 * item at each index. The first margin and the bottom padding stand in for the omitted rows, so
 * the scroll height fits the whole list.
 */
import { NgTemplateOutlet } from '@angular/common';
import {
  Component,
  ElementRef,
  TemplateRef,
  computed,
  contentChild,
  inject,
  input,
  viewChild,
} from '@angular/core';
import { injectVirtualRows } from './inject-virtual-rows.ts';
import { SlVirtualRowDirective } from './sl-virtual-row-directive.ts';

/** A scrollable box with any number of items, each rendered by the template inside. */
@Component({
  selector: 'sl-scroll-box',
  imports: [NgTemplateOutlet, SlVirtualRowDirective],
  template: `
    <div #container role="list" [style.padding-bottom.px]="rows.rest()">
      @for (row of rows.items(); track row.key) {
        <div
          role="listitem"
          [slVirtualRow]="rows"
          [index]="row.index"
          [style.margin-top.px]="row.gap"
        >
          <ng-container
            *ngTemplateOutlet="template(); context: { $implicit: items()[row.index] }"
          />
        </div>
      }
    </div>
  `,
  styles: `
    :host {
      display: block;
      min-height: 2.5rem;
      max-height: min(20rem, 45dvh);
      overflow: auto;
      overflow-anchor: none;
      border: 1px solid var(--sl-border);
      border-radius: var(--sl-radius-medium);
      font: var(--sl-type-body-sm);
    }
    /*
     * The margin of the first row replaces the omitted rows above it, so it must not collapse with
     * the list's margin.
     */
    [role='list'] {
      display: flow-root;
    }
  `,
  host: { tabindex: '0' },
})
export class SlScrollBoxComponent {
  readonly items = input.required<readonly unknown[]>();

  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private readonly container = viewChild.required<ElementRef<HTMLElement>>('container');
  protected readonly template = contentChild.required(TemplateRef);

  /**
   * Each ID is the item's position, so a new array of the same length keeps its rows and only
   * their content changes. Until rows are measured, 100 items count as 3600 pixels.
   */
  protected readonly rows = injectVirtualRows({
    entries: computed(() => this.items().map((item, index) => ({ itemId: `${index}`, item }))),
    estimatedSize: 36,
    bufferAmount: () => 5,
    // Read lazily, because the view query has no element yet while the fields are initialized.
    container: () => this.container().nativeElement,
    scroller: () => this.host,
  });
}
