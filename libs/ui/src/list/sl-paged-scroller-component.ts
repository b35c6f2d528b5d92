/*
 * Hands one paged source to the feed and to the status below it, and adds the projected empty
 * state once the source is known to have no entries. A changed filter goes to the source, which
 * then loads again from its start. A retry calls `seekFront`, so entries that are already loaded
 * stay.
 */
import {
  Component,
  booleanAttribute,
  computed,
  contentChild,
  effect,
  input,
  untracked,
} from '@angular/core';
import type { PagedDataSource } from './create-paged-data-source.ts';
import { SlListStatusComponent } from './sl-list-status-component.ts';
import { SlStreamItemDirective } from './sl-stream-item-directive.ts';
import { SlVirtualFeedComponent } from './sl-virtual-feed-component.ts';

/**
 * A list that is fetched page by page. Projected content marked with `sl-empty-state` is shown if
 * the list is empty.
 */
@Component({
  selector: 'sl-paged-scroller',
  imports: [SlListStatusComponent, SlVirtualFeedComponent],
  template: `
    <sl-virtual-feed
      [source]="dataSource()"
      [template]="item().template"
      [bufferAmount]="bufferAmount()"
      [loadThreshold]="loadThreshold()"
      [horizontal]="horizontal()"
    />
    <sl-list-status [source]="dataSource()" (retry)="dataSource().seekFront()" />
    @if (isEmpty()) {
      <ng-content select="[sl-empty-state], sl-empty-state" />
    }
  `,
  styles: ':host { display: block; }',
})
export class SlPagedScrollerComponent<T, Filter> {
  readonly dataSource = input.required<PagedDataSource<T, Filter>>();
  /** A new filter reloads the list. */
  readonly filter = input<Filter>();
  readonly bufferAmount = input(5);
  readonly loadThreshold = input(5);
  readonly horizontal = input(false, { transform: booleanAttribute });

  protected readonly item = contentChild.required<SlStreamItemDirective<T>>(SlStreamItemDirective);
  /**
   * An empty array alone isn't enough: it is also empty before the first page arrives and after
   * that page failed. Only a finished load sets `frontExhausted`.
   */
  protected readonly isEmpty = computed(() => {
    const { entries, frontExhausted } = this.dataSource();
    return frontExhausted() && !entries().length;
  });

  constructor() {
    effect(() => {
      const [source, filter] = [this.dataSource(), this.filter()];
      // Undefined leaves the source with the filter it was created with. `updateFilter` can read
      // the source's list, which must not become a dependency of this effect.
      if (filter !== undefined) untracked(() => source.updateFilter(filter));
    });
  }
}
