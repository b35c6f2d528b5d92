import { Component, Injector, computed, inject, input, resource } from '@angular/core';
import { UserListFilterService } from '../user-list/index.ts';
import type { FilterField } from './filter-field.ts';
import { getLabelsFromOptions, getPeopleNameLabels, joinLabels } from './filter-labels.ts';

const MOST_LABELS = 2;

/** The value of an applied filter in words. */
@Component({ selector: 'sl-filter-value', template: '{{ text() }}' })
export class FilterValueComponent {
  readonly field = input.required<FilterField>();

  protected readonly text = computed(() => joinLabels(this.labels(), MOST_LABELS));

  private readonly injector = inject(Injector);
  private readonly userLists = resource({
    params: () => (this.field().type === 'user-list' ? {} : undefined),
    loader: () => this.injector.get(UserListFilterService).getLists('all'),
  });

  private readonly labels = computed<readonly string[]>(() => {
    const { type, options = [], value } = this.field();
    const values = (Array.isArray(value) ? value : [value]) as readonly unknown[];
    switch (type) {
      case 'text':
        return [String(value)];
      case 'people-search':
        return getPeopleNameLabels(values as Parameters<typeof getPeopleNameLabels>[0]);
      case 'user-list':
        return getLabelsFromOptions(
          this.userLists.hasValue() ? this.userLists.value() : [],
          values,
        );
      default:
        return getLabelsFromOptions(options, values);
    }
  });
}
