/*
 * Lets the user edit a draft of a selection, which reaches the opener only as the result of the
 * dialog. Picking or clearing replaces the draft, and the computed selection feeds it back to the
 * rows. Confirming closes the sheet with SUBMIT and the draft, or with CANCEL if there is no draft
 * yet.
 */
import { DIALOG_DATA, DialogRef } from '@angular/cdk/dialog';
import { Component, computed, inject, signal } from '@angular/core';
import { SlBtnComponent } from '../button/sl-btn-component.ts';
import { BottomSheetEvent, type BottomSheetResult } from '../sheet/bottom-sheet-event.ts';
import { SlBottomSheetComponent } from '../sheet/sl-bottom-sheet-component.ts';
import { FormSelectMessages } from './form-select-messages.ts';
import type { FormSelectOption } from './form-select-option.ts';
import { OptionListComponent } from './option-list-component.ts';
import { toggleOption } from './toggle-option.ts';

/**
 * Fields may be getters over signals, as in `FormSelectComponent`. Read them from this object when
 * needed, because a copy would freeze the options and the loading state.
 */
export interface FormSheetSelectData {
  readonly title: string;
  readonly options: readonly FormSelectOption[];
  readonly loading?: boolean;
  readonly multiple: boolean;
  readonly initialSelection: readonly FormSelectOption[];
  readonly enableSearch?: boolean;
  readonly fullHeight?: boolean;
  /** Makes the left button close the sheet instead of clearing the selection. */
  readonly canCancel?: boolean;
}

export interface FormSheetSelectResult {
  readonly selection: readonly FormSelectOption[];
}

/** A bottom sheet with options. It closes with the selection when the user confirms a change. */
@Component({
  selector: 'sl-form-sheet-select',
  imports: [OptionListComponent, SlBottomSheetComponent, SlBtnComponent],
  templateUrl: './form-sheet-select-component.html',
})
export class FormSheetSelectComponent {
  private readonly sheet =
    inject<DialogRef<BottomSheetResult<FormSheetSelectResult | Record<string, never>>>>(DialogRef);

  protected readonly data = inject<FormSheetSelectData>(DIALOG_DATA);
  protected readonly messages = FormSelectMessages;
  protected readonly clearLabel = this.data.canCancel
    ? FormSelectMessages.CANCEL
    : this.data.multiple
      ? FormSelectMessages.UNSELECT_ALL
      : FormSelectMessages.UNSELECT;

  /** Undefined until the user changes the selection, whose options may still be loading. */
  private readonly changed = signal<readonly FormSelectOption[] | undefined>(undefined);
  /**
   * An empty draft is not nullish, so a cleared selection stays empty instead of falling back to
   * the initial one.
   */
  private readonly selection = computed(() => this.changed() ?? this.data.initialSelection);
  /**
   * Compares values, not records, so a reloaded option with the same primitive value still counts
   * as selected.
   */
  private readonly selected = computed(() => new Set(this.selection().map(({ value }) => value)));
  protected readonly isSelected = ({ value }: FormSelectOption): boolean =>
    this.selected().has(value);

  protected selectOption(option: FormSelectOption): void {
    // The first change starts from the initial selection, so options selected earlier are carried
    // into the draft.
    this.changed.set(toggleOption(this.selection(), option, this.data.multiple));
  }

  protected handleClearOrCancel(): void {
    if (this.data.canCancel) this.sheet.close({ type: BottomSheetEvent.CANCEL, data: {} });
    else this.changed.set([]);
  }

  protected submit(): void {
    const selection = this.changed();
    // Tests for a draft, not for a difference: clearing submits `[]`, which is truthy, and
    // selecting an option and unselecting it again submits too.
    if (selection) this.sheet.close({ type: BottomSheetEvent.SUBMIT, data: { selection } });
    else this.sheet.close({ type: BottomSheetEvent.CANCEL, data: {} });
  }
}
