import { Component, signal } from '@angular/core';
import { FormField, disabled, email, form, required } from '@angular/forms/signals';
import { FormDateComponent, FormDateRangeComponent, SlDateTimePickerComponent } from '#ui/date';
import type { DateRange } from '#ui/date-range';
import { SlFocusSelectTextDirective } from '#ui/focus-select-text';
import { FormTextInputComponent } from '#ui/form';
import { SlTextareaComponent } from '#ui/rich-text';
import { SlNavsearchComponent } from '#ui/search-field';
import { FormSelectComponent } from '#ui/select';

@Component({
  selector: 'sl-kit-fields',
  imports: [
    FormDateComponent,
    FormDateRangeComponent,
    FormField,
    FormSelectComponent,
    FormTextInputComponent,
    SlDateTimePickerComponent,
    SlFocusSelectTextDirective,
    SlNavsearchComponent,
    SlTextareaComponent,
  ],
  template: `
    <sl-form-text-input label="First name" [formField]="sample.firstName" />
    <sl-form-text-input label="Email" [formField]="sample.email" />
    <sl-form-text-input label="ID number" [formField]="sample.idNumber" />
    <sl-form-text-input
      label="Note"
      hint="Parents can read this note."
      isClearable
      [formField]="sample.note"
    />
    <sl-form-text-input
      inputType="textarea"
      label="Message"
      [templateVariables]="{ student: 'Kofi' }"
    />
    <sl-textarea label="Comment" placeholder="Say something kind" />
    <sl-form-select
      placeholder="Pass type"
      isClearable
      [options]="passTypes"
      [formField]="sample.type"
    />
    <sl-form-select
      placeholder="Grades"
      multiple
      enableMobileSheet
      [options]="grades"
      [formField]="sample.grades"
    />
    <sl-form-date showTime [formField]="sample.start" />
    <sl-form-date-range label="Term" [(value)]="term" />
    <sl-date-time-picker dateOnly canReset hasCustomHeader datePlaceholder="Close date" />
    <sl-navsearch placeholder="Search students or staff" />
    <input aria-label="Name of the period" slFocusSelectText="Period 1" />
  `,
  styleUrl: './kit-section.css',
})
export class KitFieldsComponent {
  protected readonly term = signal<DateRange | null>(null);
  protected readonly passTypes = ['Restroom', 'Library', 'Health office', 'Main office'].map(
    label => ({ label, value: label }),
  );
  protected readonly grades = Array.from({ length: 12 }, (_, index) => ({
    label: `Grade ${index + 1}`,
    value: index + 1,
  }));

  protected readonly sample = form(
    signal({
      firstName: '',
      email: 'l.ferreira@',
      idNumber: '19877',
      note: 'Left the lab early',
      type: 'Library',
      grades: [6, 7],
      start: new Date(),
    }),
    path => {
      required(path.firstName);
      email(path.email);
      disabled(path.idNumber);
    },
  );

  constructor() {
    this.sample.email().markAsTouched();
  }
}
