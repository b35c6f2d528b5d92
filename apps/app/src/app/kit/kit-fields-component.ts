import { Component, signal } from '@angular/core';
import { FormField, disabled, email, form, required } from '@angular/forms/signals';
import { FormDateComponent } from '#ui/date/form-date-component.ts';
import { FormDateRangeComponent } from '#ui/date/form-date-range-component.ts';
import { SlDateTimePickerComponent } from '#ui/date/sl-date-time-picker-component.ts';
import type { DateRange } from '#ui/date-range/date-range.ts';
import { SlFocusSelectTextDirective } from '#ui/focus-select-text/sl-focus-select-text-directive.ts';
import { FormTextInputComponent } from '#ui/form/form-text-input-component.ts';
import { SlTextareaComponent } from '#ui/rich-text/sl-textarea-component.ts';
import { SlNavsearchComponent } from '#ui/search-field/sl-navsearch-component.ts';
import { FormSelectComponent } from '#ui/select/form-select-component.ts';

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
