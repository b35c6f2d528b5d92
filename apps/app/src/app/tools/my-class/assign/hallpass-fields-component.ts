/*
 * Shows the form fields that only hall passes need and writes them to the form model of the
 * assigner service, which reads that model when the teacher assigns. A pass either needs an
 * approver or starts later: choosing one disables the control for the other. Duration, date and
 * time are bound to the model directly, while approver and schedule go through `change`, because
 * each of them sets several fields at once.
 */
import { Component, inject } from '@angular/core';
import { FormField } from '@angular/forms/signals';
import { startOfToday } from 'date-fns';
import { TeacherSearchDirective } from '#app/shared/people-data/components/teacher-search-directive.ts';
import { FormCheckboxComponent } from '#ui/checkbox/form-checkbox-component.ts';
import { FormDateComponent } from '#ui/date/form-date-component.ts';
import { FormTextInputComponent } from '#ui/form/form-text-input-component.ts';
import { FormSelectComponent } from '#ui/select/form-select-component.ts';
import type { FormSelectOption } from '#ui/select/form-select-option.ts';
import { MyClassMessages } from '../my-class-messages.ts';
import { type AssignmentFields, scheduledForLater } from './assignment-fields.ts';
import { MyClassAssignerService } from './my-class-assigner-service.ts';

/** The duration of a pass, and either its approver or its start. */
@Component({
  selector: 'sl-tt-hallpass-fields',
  imports: [
    FormCheckboxComponent,
    FormDateComponent,
    FormField,
    FormSelectComponent,
    FormTextInputComponent,
    TeacherSearchDirective,
  ],
  template: `
    <label class="duration">
      <b>{{ messages.FORM_LABEL_PASS_DURATION }}</b>
      <sl-form-text-input
        condensed
        autofocus
        inputType="number"
        id="tools-myclass-input-duration"
        [formField]="fields.duration"
      />
    </label>
    <sl-form-select
      slTeacherSearch
      canGrantHallPass
      excludeCurrentUser
      searchable
      isClearable
      returnMode="full"
      [placeholder]="messages.FORM_LABEL_APPROVED_BY"
      [ariaLabel]="messages.ARIA_LABEL_SELECT_APPROVER"
      [disabled]="fields.isScheduled().value()"
      [options]="chosenBefore"
      [value]="fields.approverHash().value()"
      (selectionChanged)="chooseApprover($any($event))"
    />
    <sl-form-checkbox
      id="tools-myclass-click-check-sche"
      [disabled]="!!fields.approverHash().value()"
      [checked]="fields.isScheduled().value()"
      (checkedChange)="schedule($event)"
      >{{ messages.FORM_LABEL_SCHEDULE_LATER }}</sl-form-checkbox
    >
    @if (fields.isScheduled().value()) {
      <div class="start">
        <sl-form-date
          id="tools-myclass-input-due-date"
          [label]="messages.FORM_LABEL_SCHEDULE_DATE"
          [minDate]="today"
          [formField]="fields.date"
        />
        <sl-form-text-input
          inputType="time"
          step="60"
          [label]="messages.FORM_LABEL_SCHEDULE_TIME"
          [formField]="fields.time"
        />
      </div>
    }
  `,
  styles: `
    :host {
      display: grid;
      gap: 1rem;
      width: 21rem;
      max-width: 100%;
      padding: 1rem;
    }
    .duration {
      display: grid;
      grid-template-columns: 1fr 8rem;
      align-items: center;
      font: var(--sl-type-label-md);
    }
    .start {
      display: grid;
      grid-template-columns: 1.25fr 1fr;
      align-items: start;
      gap: 0.5rem;
    }
    @media (width < 960px) {
      :host {
        width: auto;
      }
    }
  `,
})
export class HallpassFieldsComponent {
  /**
   * Shared with the assigner and not owned here, so the values outlive this component.
   */
  private readonly details = inject(MyClassAssignerService).details;

  /**
   * Has to stand above `chosenBefore`, whose initializer reads the approver from it. That happens
   * once, on creation; without an approver the filter leaves an empty list.
   */
  protected readonly fields = this.details.fields;
  protected readonly messages = MyClassMessages;
  /**
   * Midnight, so the earliest date carries no time of day.
   */
  protected readonly today = startOfToday();
  /** Shows the approver's name while the other names load. */
  protected readonly chosenBefore: readonly FormSelectOption[] = [
    {
      value: this.fields.approverHash().value(),
      label: this.fields.approverName().value(),
    },
  ].filter(({ value }) => value);

  /**
   * Clearing the select passes null, which resets hash and name together. The name is stored
   * beside the hash because the dialog for pending requests shows it, as does this select when it
   * is created again.
   */
  protected chooseApprover(approver: FormSelectOption<string> | null): void {
    this.change({ approverHash: approver?.value ?? null, approverName: approver?.label ?? '' });
  }

  protected schedule(isScheduled: boolean): void {
    // Unchecking also clears date and time. The assigner checks both fields for validity whatever
    // the checkbox says, and no earlier start should remain in the model.
    this.change(isScheduled ? scheduledForLater() : { isScheduled, date: null, time: '' });
  }

  private change(changes: Partial<AssignmentFields>): void {
    // Creates a new object instead of changing the old one. The signal notifies its readers only
    // if the identity changes, and the assigner relies on the same identity to notice edits made
    // during a running assignment. One update for all changes also means that no reader sees a new
    // hash with an old name.
    this.details.model.update(fields => ({ ...fields, ...changes }));
  }
}
