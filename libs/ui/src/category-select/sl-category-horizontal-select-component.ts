import {
  Component,
  booleanAttribute,
  computed,
  inject,
  input,
  model,
  output,
  resource,
} from '@angular/core';
import type { FormValueControl } from '@angular/forms/signals';
import { FormCheckboxComponent } from '../checkbox/form-checkbox-component.ts';
import { SlLoadStatusComponent } from '../load-status/sl-load-status-component.ts';
import { CATEGORIES } from '../source/categories.ts';

const CategorySelectMessages = {
  LOAD_ERROR: 'The categories could not be loaded.',
} as const;

/**
 * Shows the categories of one type in a row. Its value is the selected ID, 0 for none, or a list of
 * IDs.
 */
@Component({
  selector: 'sl-category-horizontal-select',
  imports: [FormCheckboxComponent, SlLoadStatusComponent],
  template: `
    @for (category of categories(); track category.id) {
      <sl-form-checkbox
        [checked]="chosen().includes(category.id)"
        [disabled]="disabled()"
        (checkedChange)="categoryChange(category.id, $event)"
      >
        {{ category.name }}
      </sl-form-checkbox>
    }
    <sl-load-status failureOnly [source]="loaded" [failed]="messages.LOAD_ERROR" />
  `,
  styles: `
    :host {
      display: flex;
      flex-wrap: wrap;
      align-items: center;
      justify-content: center;
      gap: 0.5rem 1.25rem;
    }
  `,
})
export class SlCategoryHorizontalSelectComponent implements FormValueControl<
  number | readonly number[]
> {
  private readonly getAllCategories = inject(CATEGORIES);

  readonly value = model<number | readonly number[]>(0);
  readonly categoryType = input('');
  readonly multiple = input(false, { transform: booleanAttribute });
  readonly disabled = input(false, { transform: booleanAttribute });
  readonly touch = output();

  protected readonly messages = CategorySelectMessages;
  protected readonly loaded = resource({ loader: () => this.getAllCategories() });
  protected readonly categories = computed(() =>
    this.loaded.hasValue()
      ? this.loaded.value().filter(({ type }) => type === this.categoryType())
      : [],
  );
  protected readonly chosen = computed(() => [this.value()].flat());

  protected categoryChange(id: number, isChosen: boolean): void {
    const others = this.chosen().filter(other => other && other !== id);
    const several = isChosen ? [...others, id].sort((a, b) => a - b) : others;
    this.value.set(this.multiple() ? several : isChosen ? id : 0);
    this.touch.emit();
  }
}
