/*
 * Shows a calendar in a dialog and hands the chosen day back to the field that opened it. The
 * field passes its limits and options as `DIALOG_DATA`, and the template fills in defaults for
 * those left out. A press on a day or on the reset button goes through `pick`, which closes the
 * dialog with a result.
 */
import { DIALOG_DATA, DialogRef } from '@angular/cdk/dialog';
import { Component, inject } from '@angular/core';
import { SlBtnComponent } from '../button/sl-btn-component.ts';
import { BottomSheetEvent } from '../sheet/bottom-sheet-event.ts';
import { SlBottomSheetComponent } from '../sheet/sl-bottom-sheet-component.ts';
import { CalendarComponent } from './calendar-component.ts';
import { DateMessages } from './date-messages.ts';

export interface DayPickerData {
  readonly label: string;
  readonly value?: Date | null;
  readonly minDate?: Date | null | undefined;
  readonly maxDate?: Date | null | undefined;
  /**
   * Past days can be chosen unless this is false, because the template turns a missing value into
   * true.
   */
  readonly allowPastDate?: boolean;
  /** Adds a button that clears the date. */
  readonly canReset?: boolean;
}

/** The calendar of the date fields. It opens beside the field, and on phones in a sheet. */
@Component({
  selector: 'sl-day-picker',
  imports: [CalendarComponent, SlBottomSheetComponent, SlBtnComponent],
  template: `
    <sl-bottom-sheet [title]="data.label">
      <sl-calendar
        [value]="data.value ?? null"
        [minDate]="data.minDate"
        [maxDate]="data.maxDate"
        [allowPastDate]="data.allowPastDate ?? true"
        (dateChange)="pick($event)"
      />
      @if (data.canReset) {
        <ng-template #actions>
          <sl-btn variant="text" size="small" (pressed)="pick(null)">
            {{ MESSAGE.BUTTON_RESET }}
          </sl-btn>
          <sl-btn variant="text" size="small" (pressed)="layer.close()">
            {{ MESSAGE.BUTTON_CLOSE }}
          </sl-btn>
        </ng-template>
      }
    </sl-bottom-sheet>
  `,
  styles: `
    sl-calendar {
      margin: auto;
    }
  `,
})
export class DayPickerComponent {
  protected readonly MESSAGE = DateMessages;
  protected readonly data = inject<DayPickerData>(DIALOG_DATA);
  protected readonly layer = inject(DialogRef);

  /**
   * Null comes from the reset button and is still sent as a result with `day: null`.
   * `FormDateComponent` relies on this: a result without a day clears its value, while no result
   * leaves the value alone. The close button therefore closes the dialog without passing anything.
   */
  protected pick(day: Date | null): void {
    this.layer.close({ type: BottomSheetEvent.SUBMIT, data: { day } });
  }
}
