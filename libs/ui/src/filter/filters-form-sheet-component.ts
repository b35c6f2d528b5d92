/*
 * Lets the user move between two levels within one sheet: the list of filters and a single open
 * filter. `activeKey` decides which level shows, and `active` looks up its field among those of
 * the inherited draft. Edits go into that draft, so leaving a filter neither applies nor discards
 * them. Since each change of level replaces the focused element, `open` and `leave` both move the
 * focus after rendering.
 */
import {
  Component,
  ElementRef,
  Injector,
  afterNextRender,
  computed,
  inject,
  signal,
} from '@angular/core';
import { Subject } from 'rxjs';
import { SlBtnComponent } from '../button/sl-btn-component.ts';
import { FormTextInputComponent } from '../form/form-text-input-component.ts';
import { SlIconComponent } from '../icon/sl-icon-component.ts';
import { FiltersFormPersonSearchComponent } from '../person-search/filters-form-person-search-component.ts';
import type { FormSelectOption } from '../select/form-select-option.ts';
import { SelectElementComponent } from '../select/select-element-component.ts';
import { SlBottomSheetComponent } from '../sheet/sl-bottom-sheet-component.ts';
import { ToggleGroupComponent } from '../toggle-group/toggle-group-component.ts';
import { UserListFilterComponent } from '../user-list/user-list-filter-component.ts';
import type { FilterField } from './filter-field.ts';
import { FilterValueComponent } from './filter-value-component.ts';
import { FiltersFormDraft } from './filters-form-draft.ts';

/** The filters on phones: a list from which the user opens one filter at a time. */
@Component({
  selector: 'sl-filters-form-sheet',
  imports: [
    FilterValueComponent,
    FiltersFormPersonSearchComponent,
    FormTextInputComponent,
    SelectElementComponent,
    SlBottomSheetComponent,
    SlBtnComponent,
    SlIconComponent,
    ToggleGroupComponent,
    UserListFilterComponent,
  ],
  templateUrl: './filters-form-sheet-component.html',
  styleUrl: './filters-form-sheet-component.css',
})
export class FiltersFormSheetComponent extends FiltersFormDraft {
  private readonly element = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private readonly injector = inject(Injector);

  /**
   * Undefined stands for the list. A press on a chip sets `focusField`, so the sheet starts
   * directly in that filter.
   */
  private readonly activeKey = signal(this.data.focusField);
  /**
   * Also undefined when the open field is dynamic and an edit has made it disappear from `fields`.
   */
  protected readonly active = computed(() =>
    this.fields().find(({ key }) => key === this.activeKey()),
  );

  /** Emits when the open field should report its selection. */
  protected readonly done$ = new Subject<void>();
  /** Emits when the open field should clear its selection. */
  protected readonly clear$ = new Subject<void>();

  /**
   * Focuses the first button in the sheet's DOM order once the filter has rendered.
   */
  protected open(key: string): void {
    this.activeKey.set(key);
    this.focus('button');
  }

  /**
   * Call this only while a filter is open. The key is read before it is cleared, because the focus
   * returns to that filter's entry in the list.
   */
  protected leave(): void {
    const key = this.activeKey()!;
    this.activeKey.set(undefined);
    this.focus(`[data-filter="${CSS.escape(key)}"]`);
  }

  protected done(): void {
    // A subject calls its subscribers synchronously, so the field can report its selection while
    // it still exists. After `leave` it would be too late.
    this.done$.next();
    this.leave();
  }

  /**
   * Turns selected options into a draft value. Options with the values "a" and "b" give "a" for a
   * single select and `["a", "b"]` for other types. Null gives null for both, but an empty list
   * gives null only for a single select and stays an empty array otherwise.
   */
  protected editWithOptions(
    { key, type }: FilterField & { readonly key: string },
    options: readonly FormSelectOption[] | null,
  ): void {
    const values = options?.map(({ value }) => value);
    this.edit(key, (type === 'single-select' ? values?.[0] : values) ?? null);
  }

  /** The focused element has disappeared with the other level, so move the focus. */
  private focus(selector: string): void {
    const read = () => this.element.querySelector<HTMLElement>(selector)?.focus();
    // The target doesn't exist until the signal change has rendered. The injector is passed
    // because this runs in event handlers, outside an injection context. If nothing matches, the
    // focus stays where it is.
    afterNextRender({ read }, { injector: this.injector });
  }
}
