/*
 * Passes the categories to an option list and collects the clicked options in a signal that starts
 * from `value`. The list asks back through a predicate which options are selected, so its marks
 * follow that signal. Two observables from the surrounding sheet drive the rest: one emits the
 * collected options, the other empties them. A click alone emits no selection to the parent.
 */
import {
  Component,
  booleanAttribute,
  computed,
  inject,
  input,
  linkedSignal,
  output,
} from '@angular/core';
import type { Observable } from 'rxjs';
import { TRACK_EVENT } from '../press/track-event.ts';
import { onEvent } from '../select/on-event.ts';
import type { GroupedSelectValue } from './form-grouped-select-component.ts';
import { GroupedOptionListComponent } from './grouped-option-list-component.ts';
import type { GroupedSelectCategory, GroupedSelectOption } from './grouped-select-option.ts';
import { slugify } from './slugify.ts';

/**
 * The grouped select inside a sheet. It keeps a draft until the sheet asks for it. Options with the
 * same value are still different if their kinds differ, or if they have no kind and their
 * categories differ.
 */
@Component({
  selector: 'sl-form-sheet-grouped-select',
  imports: [GroupedOptionListComponent],
  template: `
    <sl-grouped-option-list
      [options]="options()"
      [isSelected]="isSelected"
      [multiple]="multiple()"
      [initialCategory]="initialCategory()"
      [attr.data-test]="id()"
      [attr.inert]="disabled() ? '' : null"
      (categoryChange)="categoryChange.emit($event)"
      (picked)="optionClicked($event)"
    />
  `,
  styles: `
    :host {
      display: contents;
    }
    sl-grouped-option-list {
      flex: 1;
    }
  `,
})
export class FormSheetGroupedSelectComponent {
  private readonly trackEvent = inject(TRACK_EVENT);

  readonly id = input<string>();
  readonly value = input<GroupedSelectValue>();
  readonly options = input.required<readonly GroupedSelectCategory[]>();
  readonly multiple = input(false, { transform: booleanAttribute });
  readonly disabled = input(false, { transform: booleanAttribute });
  /** Emits when the draft should be cleared. */
  readonly clearSelection = input<Observable<unknown>>();
  /** Emits when the draft should be applied. */
  readonly commitChanges$ = input<Observable<unknown>>();

  readonly commitChanges = output<GroupedSelectValue | undefined>();
  readonly selectChange = output<null>();
  readonly categoryChange = output<GroupedSelectCategory | undefined>();

  /**
   * Clicks can write to a linked signal, yet it starts over when `value` changes, which drops
   * picks that weren't committed. A single option becomes an array of one, and null or undefined
   * an empty array.
   */
  private readonly selection = linkedSignal<readonly GroupedSelectOption[]>(() => {
    const value = this.value();
    return value ? [value].flat() : [];
  });
  private readonly selected = computed(() => new Set(this.selection().map(keyOf)));
  /**
   * An arrow function keeps `this` when the list calls it. It reads the signal during the call, so
   * the caller's view depends on the selection.
   */
  protected readonly isSelected = (option: GroupedSelectOption): boolean =>
    this.selected().has(keyOf(option));
  protected readonly initialCategory = computed(
    () => this.options().find(({ openByDefault }) => openByDefault)?.value,
  );

  constructor() {
    onEvent(this.commitChanges$, () => {
      const selection = this.selection();
      // Without a selection, this emits an empty array if `multiple` is set, and otherwise
      // undefined.
      this.commitChanges.emit(this.multiple() ? selection : selection[0]);
    });
    onEvent(this.clearSelection, () => {
      this.selection.set([]);
      this.selectChange.emit(null);
    });
  }

  protected optionClicked(option: GroupedSelectOption): void {
    const category = option.category?.label;
    if (category) this.trackEvent(`grouped-select-option-${slugify(category)}`);
    // With `multiple`, a click on a selected option removes it, and a new option goes to the end.
    // Without it, a second click keeps the option.
    const others = this.selection().filter(chosen => keyOf(chosen) !== keyOf(option));
    if (!this.multiple()) this.selection.set([option]);
    else if (this.isSelected(option)) this.selection.set(others);
    else this.selection.set([...others, option]);
  }
}

/**
 * Value 7 gives `mine:7` or `all:7` depending on the category, but `list:7` in any category if the
 * kind is `list`. An option in `value` that has no kind needs its category, because the rows of
 * the list carry one and wouldn't match `undefined:7`.
 */
function keyOf({ category, kind, value }: GroupedSelectOption): string {
  return `${kind ?? String(category?.value)}:${String(value)}`;
}
