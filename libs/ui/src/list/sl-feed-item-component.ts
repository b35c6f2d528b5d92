import { NgTemplateOutlet } from '@angular/common';
import { Component, input } from '@angular/core';
import type { StreamEntry } from '#wire/live-list/item-list.ts';
import type { StreamItemTemplate } from './sl-stream-item-directive.ts';

/** Renders one entry, and updates only when that entry changes. */
@Component({
  selector: 'sl-feed-item, tr[slFeedItem]',
  imports: [NgTemplateOutlet],
  template: `
    @let shown = entry();
    <ng-container
      [ngTemplateOutlet]="template()"
      [ngTemplateOutletContext]="{
        $implicit: shown.item,
        item: shown.item,
        itemId: shown.itemId,
        itemIndex: index(),
      }"
    />
  `,
})
export class SlFeedItemComponent<T> {
  readonly entry = input.required<StreamEntry<T>>();
  /** The index of the entry in the list. */
  readonly index = input.required<number>();
  readonly template = input.required<StreamItemTemplate<T>>();
}
