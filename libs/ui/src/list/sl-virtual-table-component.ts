import { NgTemplateOutlet } from '@angular/common';
import { Component, ElementRef, type TemplateRef, input, viewChild } from '@angular/core';
import { injectVirtualRows } from './inject-virtual-rows.ts';
import type { ListSource } from './list-source.ts';
import { readOn } from './read-on.ts';
import { SlFeedItemComponent } from './sl-feed-item-component.ts';
import type { StreamItemTemplate } from './sl-stream-item-directive.ts';
import { SlVirtualRowDirective } from './sl-virtual-row-directive.ts';

/** A list of any length as a table. */
@Component({
  selector: 'sl-virtual-table',
  imports: [NgTemplateOutlet, SlFeedItemComponent, SlVirtualRowDirective],
  template: `
    <table
      class="sl-table"
      [attr.aria-rowcount]="source().frontExhausted() ? source().entries().length + 1 : -1"
    >
      <thead>
        <tr>
          <ng-container [ngTemplateOutlet]="header()" />
        </tr>
      </thead>
      <tbody #container>
        @for (row of rows.items(); track row.key) {
          @if (row.gap > 0) {
            <tr aria-hidden="true" [style.height.px]="row.gap"></tr>
          }
          <tr
            slFeedItem
            [entry]="source().entries()[row.index]!"
            [template]="template()"
            [slVirtualRow]="rows"
            [index]="row.index"
            [attr.aria-rowindex]="row.index + 2"
          ></tr>
        }
        @if (rows.rest() > 0) {
          <tr aria-hidden="true" [style.height.px]="rows.rest()"></tr>
        }
      </tbody>
    </table>
  `,
  styleUrl: './sl-virtual-table-component.css',
  host: { class: 'sl-table-card' },
})
export class SlVirtualTableComponent<T> {
  readonly source = input.required<ListSource<T>>();
  readonly header = input.required<TemplateRef<unknown>>();
  readonly template = input.required<StreamItemTemplate<T>>();
  readonly bufferAmount = input(5);
  readonly loadThreshold = input(5);

  private readonly container = viewChild.required<ElementRef<HTMLElement>>('container');
  protected readonly rows = injectVirtualRows({
    entries: () => this.source().entries(),
    subject: () => this.source().shownFilter?.(),
    estimatedSize: 52,
    bufferAmount: this.bufferAmount,
    container: () => this.container().nativeElement,
  });

  constructor() {
    readOn(this.source, this.rows.lastVisible, this.loadThreshold);
  }
}
