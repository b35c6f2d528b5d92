import { Component, booleanAttribute, computed, input, output } from '@angular/core';
import { type FieldTree, FormField } from '@angular/forms/signals';
import { SlBtnComponent } from '../button/sl-btn-component.ts';
import { FormErrorComponent } from '../form/form-error-component.ts';
import { FormErrorMessages } from '../form/form-error-messages.ts';
import { FormTextInputComponent } from '../form/form-text-input-component.ts';
import { INVALID_TIME_COMPARISON, type TimeRange } from './end-after-start.ts';
import { TimeRangeMessages } from './time-range-messages.ts';

/** A group with the two times. It may have other fields. */
type RangeFields = Pick<FieldTree<TimeRange>, keyof TimeRange> &
  (() => Pick<ReturnType<FieldTree<unknown>>, 'errors'>);

/**
 * The fields for a group with the rule `endAfterStart`. Projected fields stand before the two
 * times.
 */
@Component({
  selector: 'sl-time-range-row',
  imports: [FormErrorComponent, FormField, FormTextInputComponent, SlBtnComponent],
  template: `
    <div class="fields">
      <ng-content />
      <div class="times">
        <sl-form-text-input
          inputType="time"
          step="60"
          [id]="startId()"
          [label]="startLabel()"
          [formField]="range().startTime"
        />
        <sl-form-text-input
          inputType="time"
          step="60"
          [id]="endId()"
          [label]="endLabel()"
          [suppressErrorMessage]="!!error()"
          [externalError]="error()"
          [formField]="range().endTime"
        />
        @if (removable()) {
          <sl-btn
            variant="icon-destructive"
            icon="trash-o"
            [tooltip]="messages.DELETE"
            [disabled]="removeDisabled()"
            [canGrow]="false"
            (pressed)="removed.emit()"
          />
        }
      </div>
    </div>
    @if (error(); as error) {
      <sl-form-error>{{ error }}</sl-form-error>
    }
  `,
  styles: `
    :host {
      display: block;
    }
    .fields {
      display: flex;
      flex-wrap: wrap;
      gap: 1rem 0.5rem;
    }
    .times {
      display: flex;
      flex: 1 1 18rem;
      align-items: start;
      gap: 0.5rem;
      min-width: 0;
    }
    sl-form-text-input {
      flex: 1;
      min-width: 0;
    }
    sl-btn {
      margin-top: 0.25rem;
    }
    /* Large text would hide the minutes. */
    @media (width < 320px) {
      .times {
        flex-wrap: wrap;
        row-gap: 1rem;
      }
      .times > :first-child {
        flex-basis: 100%;
      }
    }
  `,
})
export class SlTimeRangeRowComponent {
  readonly range = input.required<RangeFields>();
  readonly startLabel = input<string>(TimeRangeMessages.START_TIME);
  readonly endLabel = input<string>(TimeRangeMessages.END_TIME);
  /** Name the two fields for analytics and tests. */
  readonly startId = input<string>();
  readonly endId = input<string>();
  /** Shows the delete button. */
  readonly removable = input(false, { transform: booleanAttribute });
  readonly removeDisabled = input(false, { transform: booleanAttribute });
  readonly removed = output();

  protected readonly messages = TimeRangeMessages;
  protected readonly error = computed(() => {
    const range = this.range();
    const isTouched = range.startTime().touched() || range.endTime().touched();
    const error = range()
      .errors()
      .find(({ kind }) => kind === INVALID_TIME_COMPARISON);
    return isTouched && error ? FormErrorMessages[error.kind] : undefined;
  });
}
