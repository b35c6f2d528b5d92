/*
 * Turns the value of one filter into a short text. Labels come straight from the field for options
 * and plain text, while user lists and people are looked up and appear once they have arrived. The
 * type of the field picks the source, and the joined text follows each change.
 */
import { Component, Injector, computed, inject, input, resource } from '@angular/core';
import { namePeople } from '../person-search/people-search.ts';
import { withDeletedOptions } from '../select/with-deleted-options.ts';
import { joinLabels } from '../text/join-labels.ts';
import { DELETED_LIST, UserListFilterService } from '../user-list/user-list-filter-service.ts';
import type { FilterField } from './filter-field.ts';
import { getLabelsFromOptions } from './filter-labels.ts';
import { toPeople } from './filter-people.ts';
import { FiltersFormMessages } from './filters-form-messages.ts';

const MOST_LABELS = 2;

/** Shows the value of an applied filter as text. */
@Component({ selector: 'sl-filter-value', template: '{{ text() }}' })
export class FilterValueComponent {
  readonly field = input.required<FilterField>();

  protected readonly text = computed(() => joinLabels(this.labels(), MOST_LABELS));

  /**
   * The user list service is requested only when the loader runs, so other filters don't need it.
   */
  private readonly injector = inject(Injector);
  /**
   * Undefined `params` keep the resource idle for filters of other types.
   */
  private readonly userLists = resource({
    params: () => (this.field().type === 'user-list' ? {} : undefined),
    loader: () => this.injector.get(UserListFilterService).getLists('all'),
  });

  private readonly people = namePeople(() =>
    this.field().type === 'people-search' ? toPeople(this.field().value) : [],
  );

  private readonly labels = computed<readonly string[]>(() => {
    const { type, options = [], value } = this.field();
    // A single select holds a bare value, so 3 becomes [3] to be compared like a list.
    const values = (Array.isArray(value) ? value : [value]) as readonly unknown[];
    switch (type) {
      case 'text':
        return [String(value)];
      case 'people-search':
        // Without a selection, the labels of all the people are returned.
        return getLabelsFromOptions(this.people());
      case 'user-list':
        // Check for the error first, or a failed load would look like one that is still running.
        if (this.userLists.error()) return [FiltersFormMessages.ERROR_USER_LISTS];
        if (!this.userLists.hasValue()) return [];
        return getLabelsFromOptions(
          withDeletedOptions(this.userLists.value(), values, DELETED_LIST),
          values,
        );
      default:
        return getLabelsFromOptions(options, values);
    }
  });
}
