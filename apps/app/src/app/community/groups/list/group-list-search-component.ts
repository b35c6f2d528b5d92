/*
 * Filters the given groups by text and category and shows the matches as cards. The text comes
 * from the parent, while the selected categories are state of this component. Both flow into one
 * computed result, which the template uses for the cards and the closing line. The message for no
 * results needs a text that isn't blank, so it doesn't appear before a search has begun.
 */
import { Component, computed, input, signal } from '@angular/core';
import { GROUP_CATEGORY_TYPE } from '#domain/group/group-constants.ts';
import type { GroupRecord } from '#domain/group/group-record.ts';
import { SlCategoryHorizontalSelectComponent } from '#ui/category-select/sl-category-horizontal-select-component.ts';
import { GroupListComponent } from '../cards/group-list-component.ts';
import { GroupListMessages } from '../groups-messages.ts';
import { createGroupSearch } from './find-groups.ts';

/** The groups that match a search text and the selected categories. */
@Component({
  selector: 'sl-group-list-search',
  imports: [GroupListComponent, SlCategoryHorizontalSelectComponent],
  template: `
    <div class="categories">
      <sl-category-horizontal-select
        multiple
        [categoryType]="categoryType"
        [value]="filterCategories()"
        (valueChange)="choose($event)"
      />
    </div>
    <sl-group-list [groups]="filteredGroups()" [subject]="subject()" />
    @if (filteredGroups().length) {
      <p>{{ messages.END }}</p>
    } @else if (searchText().trim()) {
      <p role="status">{{ messages.NO_RESULTS }}</p>
    }
  `,
  styles: `
    :host {
      display: block;
      padding-bottom: 2rem;
    }
    .categories {
      position: sticky;
      top: -1rem; /* Covers the padding of the search, where the groups would be visible. */
      z-index: 2;
      margin-bottom: 0.5rem;
      padding-block: 0.75rem;
      background: var(--sl-bg-canvas);
    }
    @media (prefers-reduced-motion: no-preference) {
      .categories {
        animation: slide-in 0.3s;
      }
    }
    @keyframes slide-in {
      from {
        transform: translateY(-100%);
      }
    }
    p {
      margin: 1.5rem 0;
      color: var(--sl-text-muted);
      text-align: center;
    }
  `,
})
export class GroupListSearchComponent {
  readonly searchText = input('');
  readonly groups = input.required<readonly GroupRecord[]>();

  protected readonly messages = GroupListMessages;
  protected readonly categoryType = GROUP_CATEGORY_TYPE;
  protected readonly filterCategories = signal<readonly number[]>([]);
  /**
   * Changes whenever the text or the selection does. The text "art" with the categories 2 and 5
   * gives "art,2,5", and without categories just "art".
   */
  protected readonly subject = computed(() =>
    [this.searchText(), ...this.filterCategories()].join(),
  );
  /**
   * Kept apart from the filtering, because preparing the search goes through the descriptions of
   * all groups. This way it runs again only when the groups change, and not on each key press.
   */
  private readonly search = computed(() => createGroupSearch(this.groups()));
  protected readonly filteredGroups = computed(() =>
    this.search()(this.searchText(), this.filterCategories()),
  );

  protected choose(categoryIds: number | readonly number[]): void {
    // Accepts one id or a list: 3 becomes [3], and [3, 5] stays [3, 5]. An empty list removes the
    // filter.
    this.filterCategories.set([categoryIds].flat());
  }
}
