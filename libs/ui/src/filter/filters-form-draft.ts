/*
 * Holds what the popover and the sheet share: the user's unconfirmed edits and the two ways to
 * submit. The layer data comes in as signals, `edited` is laid over the applied values to form the
 * draft, and `fields` resolves the definitions against that draft for the templates. Nothing is
 * written back to `applied` here. `apply` and `reset` close the layer with a result, which the
 * opener stores.
 */
import { DIALOG_DATA, DialogRef } from '@angular/cdk/dialog';
import { type Signal, computed, inject, signal } from '@angular/core';
import { BottomSheetEvent } from '../sheet/bottom-sheet-event.ts';
import { checkForFieldCallback } from './check-chip-visibility.ts';
import { toPeople } from './filter-people.ts';
import type { FilterValues, FiltersFormData } from './filter-field.ts';
import { FiltersFormMessages } from './filters-form-messages.ts';

export interface FiltersFormLayerData {
  readonly title: string;
  /** The filter to focus. */
  readonly focusField: string | undefined;
  readonly fields: Signal<FiltersFormData>;
  readonly applied: Signal<FilterValues>;
}

export interface FiltersFormResult {
  readonly values: FilterValues;
  readonly isReset: boolean;
}

/** The base of the popover and the sheet. Both edit a draft, which "Apply filters" confirms. */
export abstract class FiltersFormDraft {
  protected readonly MESSAGE = FiltersFormMessages;
  protected readonly data = inject<FiltersFormLayerData>(DIALOG_DATA);
  private readonly layer = inject(DialogRef);

  /**
   * Contains only the keys that the user has touched. Null counts as an edit too, so a cleared
   * field doesn't fall back to its applied value.
   */
  private readonly edited = signal<FilterValues>({});
  /** Values that are applied meanwhile appear too, except in fields that the user has edited. */
  private readonly draft = computed(() => ({ ...this.data.applied(), ...this.edited() }));
  protected readonly fields = computed(() =>
    Object.keys(this.data.fields()).flatMap(key => {
      // Resolved against the draft, so an edit in one field can show, hide or change a dynamic one
      // before anything is applied.
      const field = checkForFieldCallback(this.data.fields(), key, this.draft());
      if (!field) return [];
      // An empty array, an empty string, 0 and null all give `hasValue: false`, whereas `["a"]`
      // gives true.
      const value = this.draft()[key];
      const people = field.type === 'people-search' ? toPeople(value) : [];
      return [
        {
          ...field,
          key,
          id: field.id ?? key,
          options: field.options ?? [],
          value,
          hasValue: Array.isArray(value) ? value.length > 0 : !!value,
          people,
        },
      ];
    }),
  );

  protected edit(key: string, value: unknown): void {
    // Needs a new object, because a signal ignores an update that returns the same reference.
    this.edited.update(edited => ({ ...edited, [key]: value }));
  }

  /**
   * Submits the whole draft, including the values of dynamic fields that are hidden at the moment.
   */
  protected apply(): void {
    this.close(this.draft(), false);
  }

  /**
   * Submits at once instead of only changing the draft. Fields without a default, and dynamic ones
   * that the current draft hides, become null.
   */
  protected reset(): void {
    const fields = this.data.fields();
    const values = Object.keys(fields).map(key => [
      key,
      checkForFieldCallback(fields, key, this.draft())?.default ?? null,
    ]);
    this.close(Object.fromEntries(values) as FilterValues, true);
  }

  private close(values: FilterValues, isReset: boolean): void {
    this.layer.close({ type: BottomSheetEvent.SUBMIT, data: { values, isReset } });
  }
}
