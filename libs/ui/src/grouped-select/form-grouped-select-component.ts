/*
 * Keeps the selection of a grouped list and turns each pick into a new value. `chosen` brings the
 * value, which may be one option, a list or nothing, into the form of a list; the shown options,
 * `isSelected` and the category to open are derived from it. `pick` works out the next list and
 * hands it to `choose`, which sets `value` and then emits `selectChange`.
 */
import {
  Component,
  booleanAttribute,
  computed,
  inject,
  input,
  model,
  output,
  signal,
  viewChild,
} from '@angular/core';
import { TRACK_EVENT } from '../press/track-event.ts';
import { SelectFieldComponent } from '../select/select-field-component.ts';
import { SelectFloatingLabelBase } from '../select/select-floating-label-base.ts';
import { SlBottomSheetComponent } from '../sheet/sl-bottom-sheet-component.ts';
import { GroupedOptionListComponent } from './grouped-option-list-component.ts';
import {
  type GroupedSelectCategory,
  type GroupedSelectOption,
  isSameOption,
} from './grouped-select-option.ts';
import { slugify } from './slugify.ts';

/**
 * With `multiple` the value is a list, which may be empty. Otherwise it is one option or null.
 */
export type GroupedSelectValue = GroupedSelectOption | readonly GroupedSelectOption[] | null;

/**
 * Selects one or several options from categories. Options with the same value and kind count as
 * one.
 */
@Component({
  selector: 'sl-form-grouped-select',
  imports: [GroupedOptionListComponent, SelectFieldComponent, SlBottomSheetComponent],
  templateUrl: './form-grouped-select-component.html',
  styles: `
    :host {
      display: block;
      min-width: 0;
    }
  `,
})
export class FormGroupedSelectComponent extends SelectFloatingLabelBase<
  GroupedSelectValue | undefined
> {
  private readonly trackEvent = inject(TRACK_EVENT);

  override readonly value = model<GroupedSelectValue | undefined>(null);
  readonly options = input.required<readonly GroupedSelectCategory[]>();
  readonly multiple = input(false, { transform: booleanAttribute });
  readonly loading = input(false, { transform: booleanAttribute });
  readonly clearable = input(false, { transform: booleanAttribute });
  /** Emits the selected option and leaves the field empty. */
  readonly clearOnSelect = input(false, { transform: booleanAttribute });
  /** Opens with the list of categories every time. */
  readonly resetMenuOnClose = input(false, { transform: booleanAttribute });
  /** Hides the selection, for callers that show it themselves. */
  readonly hideSelected = input(false, { transform: booleanAttribute });
  /** Keeps the selection on one line. */
  readonly disableWrapping = input(false, { transform: booleanAttribute });

  /** Opens something else instead of the list. */
  readonly openOther = input<() => void>();

  readonly selectChange = output<GroupedSelectValue>();

  protected readonly chosen = computed(() => {
    const value = this.value();
    // `flat` leaves a list as it is and unwraps nothing from a single option, so both end as a
    // plain list. Null and undefined give an empty one.
    return value ? [value].flat() : [];
  });
  /**
   * The icon and color of the category win over the option's own. The options are copied, so those
   * in `value` keep their own.
   */
  protected readonly shownChoice = computed(() =>
    this.hideSelected()
      ? []
      : this.chosen().map(option => ({
          ...option,
          icon: option.category?.icon ?? option.icon,
          color: option.category?.iconColor ?? option.color,
        })),
  );
  /**
   * Follows what is shown and not the value: with `hideSelected` the field counts as empty even
   * while options are chosen.
   */
  override readonly isFilled = computed(() => this.shownChoice().length > 0);
  protected readonly isSelected = (option: GroupedSelectOption): boolean =>
    this.chosen().some(one => isSameOption(one, option));

  /** Null after the user has returned to the categories. */
  protected readonly lastCategory = signal<GroupedSelectCategory | null | undefined>(undefined);
  /**
   * The category with which the list opens, or undefined for the list of categories. The user's
   * last step decides first: a category gives its value, and null gives undefined. If there was no
   * such step, the category of the option chosen last counts, then the first one marked
   * `openByDefault`.
   */
  protected readonly categoryToShow = computed(() => {
    if (this.resetMenuOnClose()) return undefined;
    const last = this.lastCategory();
    if (last !== undefined) return last?.value;
    const ofChoice = this.chosen().at(-1)?.category?.value;
    return ofChoice ?? this.options().find(({ openByDefault }) => openByDefault)?.value;
  });

  private readonly field = viewChild.required(SelectFieldComponent);

  focus(): void {
    this.field().focus();
  }

  protected pick(option: GroupedSelectOption): void {
    if (this.multiple()) {
      // Picking a chosen option again removes it. A new one goes to the end, and the field isn't
      // closed, so that the user can pick more.
      this.choose(this.isSelected(option) ? this.without(option) : [...this.chosen(), option]);
      return;
    }
    const category = option.category?.label;
    // Tracked for single selection only, and only if the option has a category with a label.
    if (category) this.trackEvent(`grouped-select-option-${slugify(category)}`);
    // Closes before the value changes, so that listeners of `selectChange` run after the call to
    // close.
    this.field().close();
    this.choose([option]);
  }

  /**
   * Returns a new list and leaves the current value untouched. A signal compares by identity and
   * wouldn't notice a list changed in place.
   */
  protected without(option: GroupedSelectOption): readonly GroupedSelectOption[] {
    return this.chosen().filter(one => !isSameOption(one, option));
  }

  protected choose(options: readonly GroupedSelectOption[]): void {
    const value = this.multiple() ? options : (options[0] ?? null);
    // With `clearOnSelect` the field goes back to null while the event still carries the
    // selection. Together with `multiple`, the next pick then starts from an empty list, so
    // listeners get the new option alone unless the caller writes the value back.
    this.value.set(this.clearOnSelect() ? null : value);
    this.selectChange.emit(value);
  }
}
