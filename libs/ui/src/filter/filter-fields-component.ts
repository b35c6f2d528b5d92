/*
 * Lays out filter controls in a column and reports each edit under the key of its field. It keeps
 * no edited values itself: the parent passes in fields with their values, a computed list prepares
 * them for the template, and edits are only emitted. The parent has to store an edit and pass it
 * back as the field's `value`.
 */
import { Component, computed, input, output } from '@angular/core';
import { FormTextInputComponent } from '../form/form-text-input-component.ts';
import { SlMultiPersonSearchComponent } from '../person-search/sl-multi-person-search-component.ts';
import { FormSelectComponent } from '../select/form-select-component.ts';
import { ToggleGroupComponent } from '../toggle-group/toggle-group-component.ts';
import { UserListFilterComponent } from '../user-list/user-list-filter-component.ts';
import { withDeletedValues } from './check-chip-visibility.ts';
import type { FilterField } from './filter-field.ts';
import { toPeople } from './filter-people.ts';

/** Shows several filters below each other, each with the `value` of its field. */
@Component({
  selector: 'sl-filter-fields',
  imports: [
    FormSelectComponent,
    FormTextInputComponent,
    SlMultiPersonSearchComponent,
    ToggleGroupComponent,
    UserListFilterComponent,
  ],
  templateUrl: './filter-fields-component.html',
  styles: `
    :host {
      display: grid;
      grid-template-columns: minmax(0, 1fr);
      gap: 1rem;
    }
    sl-toggle-group {
      width: auto;
    }
  `,
})
export class FilterFieldsComponent {
  readonly fields = input.required<readonly (FilterField & { readonly key: string })[]>();

  readonly edited = output<{ readonly key: string; readonly value: unknown }>();

  /**
   * Selected options that were deleted are added, and missing options become an empty list. People
   * are reduced to hashes, as a stored value may hold records or bare hashes.
   */
  protected readonly shown = computed(() =>
    this.fields().map(field => ({
      ...field,
      id: field.id ?? field.key,
      options: withDeletedValues(field, field.value).options ?? [],
      personHashes:
        field.type === 'people-search' ? toPeople(field.value).map(({ hash }) => hash) : [],
    })),
  );

  protected edit(key: string, value: unknown): void {
    this.edited.emit({ key, value });
  }
}
