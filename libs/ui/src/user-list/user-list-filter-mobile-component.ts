/*
 * Shows the grouped select in a bottom sheet and hands the selection back when the user confirms.
 * The buttons don't touch the selection themselves: they signal through two subjects that the
 * select receives as inputs. On commit, the select reports its selection to submit(), which closes
 * the dialog with it and with the category that was open last.
 */
import { DIALOG_DATA, DialogRef } from '@angular/cdk/dialog';
import { Component, inject } from '@angular/core';
import { Subject } from 'rxjs';
import { SlBtnComponent } from '../button/sl-btn-component.ts';
import { FormSheetGroupedSelectComponent } from '../grouped-select/form-sheet-grouped-select-component.ts';
import type { GroupedSelectCategory } from '../grouped-select/grouped-select-option.ts';
import type { GroupedSelectValue } from '../grouped-select/form-grouped-select-component.ts';
import { BottomSheetEvent } from '../sheet/bottom-sheet-event.ts';
import { SlBottomSheetComponent } from '../sheet/sl-bottom-sheet-component.ts';

const MESSAGE = {
  USER_LIST_MOBILE_TITLE: 'User List',
  USER_LIST_MOBILE_UNSELECT_ALL: 'Unselect all',
  USER_LIST_MOBILE_SUBMIT: 'Done',
} as const;

export interface UserListFilterMobileData {
  readonly id: string | undefined;
  readonly selection: GroupedSelectValue;
  readonly categories: readonly GroupedSelectCategory[];
  readonly multiple: boolean;
}

export interface UserListFilterMobileResult {
  readonly selectedLists: GroupedSelectValue;
  /**
   * Undefined if no category was open. The opener then falls back to the categories' own defaults.
   */
  readonly lastSelectedCategory: unknown;
}

/** The user lists on phones. The selection applies when the sheet is confirmed. */
@Component({
  selector: 'sl-user-list-filter-mobile',
  imports: [FormSheetGroupedSelectComponent, SlBottomSheetComponent, SlBtnComponent],
  template: `
    <sl-bottom-sheet fullHeight [title]="MESSAGE.USER_LIST_MOBILE_TITLE">
      <sl-form-sheet-grouped-select
        [id]="data.id"
        [options]="data.categories"
        [multiple]="data.multiple"
        [value]="data.selection"
        [commitChanges$]="commit"
        [clearSelection]="clear"
        (categoryChange)="category = $event?.value"
        (commitChanges)="submit($event ?? null)"
      />
      <ng-template #actions>
        <sl-btn variant="text" (pressed)="clear.next()">
          {{ MESSAGE.USER_LIST_MOBILE_UNSELECT_ALL }}
        </sl-btn>
        <sl-btn (pressed)="commit.next()">{{ MESSAGE.USER_LIST_MOBILE_SUBMIT }}</sl-btn>
      </ng-template>
    </sl-bottom-sheet>
  `,
})
export class UserListFilterMobileComponent {
  protected readonly MESSAGE = MESSAGE;
  /**
   * Has to be injected before category, whose initial value reads it.
   */
  protected readonly data = inject<UserListFilterMobileData>(DIALOG_DATA);
  private readonly layer = inject(DialogRef);

  /**
   * "Done" only fires this. The sheet closes once the select has answered with its selection.
   */
  protected readonly commit = new Subject<void>();
  /**
   * Doesn't close the sheet, so an emptied selection still has to be confirmed.
   */
  protected readonly clear = new Subject<void>();
  /**
   * Starts with the category that opens by default, so confirming without switching reports that
   * one. The template updates it on each change.
   */
  protected category = this.data.categories.find(({ openByDefault }) => openByDefault)?.value;

  protected submit(selectedLists: GroupedSelectValue): void {
    const data: UserListFilterMobileResult = {
      selectedLists,
      lastSelectedCategory: this.category,
    };
    // The opener applies the result only if it has this type.
    this.layer.close({ type: BottomSheetEvent.SUBMIT, data });
  }
}
