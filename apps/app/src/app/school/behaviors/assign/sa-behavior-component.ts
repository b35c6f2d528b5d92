/*
 * Edits the note and the due date for the item chosen in the selection assigner. The draft is kept
 * through the assigner service, the chosen item decides which fields show, and the callback given
 * to setPayload() turns the form into the details to hand over. An undefined payload stands for a
 * form that isn't valid.
 */
import { Component, computed, inject } from '@angular/core';
import { FormField, form, hidden, maxLength, required } from '@angular/forms/signals';
import { addDays, endOfDay } from 'date-fns';
import { FormDateComponent } from '#ui/date/form-date-component.ts';
import { FormTextInputComponent } from '#ui/form/form-text-input-component.ts';
import type { AssignerItem } from '#app/shared/selection-assigner/selection-assigner-action.ts';
import { SelectionAssignerService } from '#app/shared/selection-assigner/selection-assigner-service.ts';
import { BehaviorAssignMessages } from './assign-messages.ts';
import type { BehaviorAssignPayload } from './behavior-selector.ts';

export interface BehaviorItem extends AssignerItem {
  readonly canAddNote: boolean;
  readonly enableDueDate: boolean;
}

export type BehaviorDetails = Pick<BehaviorAssignPayload, 'note' | 'completeBy'>;

/** The fields for the note and the due date, if the selected type supports them. */
@Component({
  selector: 'sl-sa-behavior',
  imports: [FormDateComponent, FormField, FormTextInputComponent],
  template: `
    <div class="fields">
      @if (!details.note().hidden()) {
        <sl-form-text-input [label]="messages.NOTE" [formField]="details.note" />
      }
      @if (!details.due().hidden()) {
        <sl-form-date [label]="messages.DUE_DATE" [minDate]="today" [formField]="details.due" />
      }
    </div>
  `,
  styleUrl: '../editor.css',
})
export class SaBehaviorComponent {
  private readonly assigner = inject(SelectionAssignerService);
  /**
   * The cast relies on the tabs supplying BehaviorItem objects, as the assigner action does.
   */
  private readonly item = computed(() => this.assigner.chosenItem() as BehaviorItem | undefined);

  protected readonly messages = BehaviorAssignMessages;
  protected readonly today = new Date();
  protected readonly details = form(
    this.assigner.keepDraft<{ note: string; due: Date | null }>({
      note: '',
      due: addDays(this.today, 1),
    }),
    path => {
      // With no item chosen, both fields are hidden. Angular leaves hidden fields out of the
      // form's validity, so an empty due date blocks only types that use one.
      hidden(path.note, { when: () => !this.item()?.canAddNote });
      maxLength(path.note, 500);
      hidden(path.due, { when: () => !this.item()?.enableDueDate });
      required(path.due);
    },
  );

  constructor() {
    this.assigner.setPayload((): BehaviorDetails | undefined => {
      if (!this.details().valid()) return undefined;
      const { note, due } = this.details().value();
      // The draft may still hold values entered for another item, so each is dropped if the
      // present item doesn't support it. A due date runs to the end of its day, 23:59:59.999 in
      // local time.
      return {
        note: this.item()?.canAddNote ? note.trim() : '',
        completeBy: due && this.item()?.enableDueDate ? endOfDay(due).getTime() : undefined,
      };
    });
  }
}
