import {
  Component,
  booleanAttribute,
  computed,
  input,
  linkedSignal,
  output,
  resource,
  signal,
} from '@angular/core';
import { leaveOnBack } from '../back/leave-on-back.ts';
import { SlIconComponent } from '../icon/sl-icon-component.ts';
import type { FormSelectOption } from '../select/form-select-option.ts';
import { OptionListComponent } from '../select/option-list-component.ts';
import type { GroupedSelectCategory, GroupedSelectOption } from './grouped-select-option.ts';
import { slugify } from './slugify.ts';

/** A row is a category, or an option of the open category. */
type Row = FormSelectOption<GroupedSelectCategory | GroupedSelectOption>;

/**
 * Lets the user open a category and select its options, or search the options of all categories.
 * The options of a category are fetched when they are needed.
 */
@Component({
  selector: 'sl-grouped-option-list',
  imports: [OptionListComponent, SlIconComponent],
  templateUrl: './grouped-option-list-component.html',
  styles: `
    :host {
      display: flex;
      flex-direction: column;
      min-height: 0;
    }
    .back {
      display: flex;
      flex: none;
      align-items: center;
      gap: 0.625rem;
      min-height: 2.5rem;
      padding: 0 0.625rem;
      font: var(--sl-type-label-md);
    }
  `,
})
export class GroupedOptionListComponent {
  readonly options = input.required<readonly GroupedSelectCategory[]>();
  readonly isSelected = input.required<(option: GroupedSelectOption) => boolean>();
  readonly label = input('');
  readonly listId = input<string>();
  readonly multiple = input(false, { transform: booleanAttribute });
  /** The value of the category that is open initially. */
  readonly initialCategory = input<unknown>();

  readonly picked = output<GroupedSelectOption>();
  readonly categoryChange = output<GroupedSelectCategory | undefined>();

  protected readonly term = signal('');
  private readonly categoryValue = linkedSignal<unknown, unknown>({
    source: this.initialCategory,
    // A selection can change the initial category for the next time, but not while the list is
    // open.
    computation: (initial, previous) => (previous ? previous.value : initial),
  });
  protected readonly category = computed(() =>
    this.options().find(({ value }) => value === this.categoryValue()),
  );

  /** Whether the user opened the category from the list of categories. */
  private readonly isEntered = signal(false);

  /** The categories whose options are shown. */
  protected readonly shownCategories = computed(() => {
    if (!this.term()) return this.options().filter(category => category === this.category());
    const searched = this.options().filter(({ usedForUserSearch }) => usedForUserSearch);
    return searched.length ? searched : this.options();
  });
  protected readonly showsOptions = computed(() => this.shownCategories().length > 0);

  private readonly fetchedItems = signal<ReadonlyMap<unknown, readonly GroupedSelectOption[]>>(
    new Map(),
  );
  protected readonly fetching = resource({
    params: () => {
      const missing = this.shownCategories().filter(category => !this.itemsOf(category));
      return missing.length ? missing : undefined;
    },
    loader: async ({ params }) => {
      const found = await Promise.all(
        params.map(async ({ value, fetch }) => [value, (await fetch?.()) ?? []] as const),
      );
      this.fetchedItems.update(items => new Map([...items, ...found]));
    },
  });

  protected readonly rows = computed<Row[]>(() =>
    this.showsOptions()
      ? this.shownCategories().flatMap(category =>
          (this.itemsOf(category) ?? []).map(option => toOptionRow(option, category)),
        )
      : this.options().map(toCategoryRow),
  );
  protected readonly isRowSelected = ({ value }: Row): boolean =>
    this.showsOptions() && this.isSelected()(value);

  constructor() {
    leaveOnBack(
      () => this.isEntered() && !this.term(),
      () => this.setCategory(undefined),
    );
  }

  protected pick({ value }: Row): void {
    if (!this.showsOptions()) {
      this.setCategory(value);
      return;
    }
    // The option may name another category than the one in which the user found it. Comes first,
    // because the choice can close the list.
    if (this.category()) this.categoryChange.emit(this.category());
    this.picked.emit(value);
  }

  protected setCategory(category: GroupedSelectCategory | undefined): void {
    this.categoryValue.set(category?.value);
    this.isEntered.set(!!category);
    this.categoryChange.emit(category);
  }

  private itemsOf(category: GroupedSelectCategory): readonly GroupedSelectOption[] | undefined {
    if (category.items?.length || !category.fetch) return category.items ?? [];
    return this.fetchedItems().get(category.value);
  }
}

function toCategoryRow(category: GroupedSelectCategory): Row {
  const { label, icon, iconColor, iconNamespace, disabled } = category;
  return {
    label,
    value: category,
    icon,
    iconNamespace,
    color: iconColor,
    disabled,
    iconRight: 'sl-chevron-right',
    testId: slugify(`grouped-select-category-${label}`),
  };
}

function toOptionRow(option: GroupedSelectOption, category: GroupedSelectCategory): Row {
  const { value, label, icon, iconColor } = category;
  return {
    ...option,
    label: option.optionLabel ?? option.label,
    value: { ...option, category: option.category ?? { value, label, icon, iconColor } },
    keywords: label,
    testId: slugify(`grouped-select-option-${label}-${String(option.value)}`),
  };
}
