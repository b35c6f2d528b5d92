import { Component, computed, input } from '@angular/core';
import { type FieldTree, FormField } from '@angular/forms/signals';
import { SlBtnComponent } from '#ui/button/sl-btn-component.ts';
import { FormErrorComponent } from '#ui/form/form-error-component.ts';
import { FormTextInputComponent } from '#ui/form/form-text-input-component.ts';
import { FormSelectComponent } from '#ui/select/form-select-component.ts';
import { SlTimeRangeRowComponent } from '#ui/time-range/sl-time-range-row-component.ts';
import { BsSchedulesMessages } from './bs-schedules-messages.ts';
import { type PeriodRow, findOverlaps, nextPeriodRow } from './period-rows.ts';

/** The periods of a schedule, one row each. */
@Component({
  selector: 'sl-bs-periods-field',
  imports: [
    FormErrorComponent,
    FormField,
    FormSelectComponent,
    FormTextInputComponent,
    SlBtnComponent,
    SlTimeRangeRowComponent,
  ],
  templateUrl: './bs-periods-field-component.html',
  styleUrl: './bs-periods-field-component.css',
})
export class BsPeriodsFieldComponent {
  readonly periods = input.required<FieldTree<PeriodRow[]>>();
  /** The short codes from the SIS. */
  readonly shortCodes = input.required<readonly string[]>();

  private readonly rows = computed(() => this.periods()().value());
  protected readonly messages = BsSchedulesMessages;
  protected readonly overlaps = computed(() => findOverlaps(this.rows()));
  protected readonly addShortCode = (text: string) => ({ label: text, value: text });
  protected readonly unusedCodes = computed(() =>
    this.shortCodes()
      .filter(code => !this.rows().some(({ shortCode }) => shortCode === code))
      .map(this.addShortCode),
  );

  protected addPeriod(): void {
    this.periods()().value.update(rows => [...rows, nextPeriodRow(rows)]);
  }

  protected deletePeriod(index: number): void {
    this.periods()().value.update(rows => rows.toSpliced(index, 1));
  }
}
