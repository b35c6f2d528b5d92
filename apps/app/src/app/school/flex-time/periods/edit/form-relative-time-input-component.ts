/*
 * Renders one relative time as a number field and two selects. The caller passes in the field tree
 * of a RelativeTime, and each control is bound to one of its three children, so edits land
 * directly in the caller's form. The component keeps no value of its own and converts nothing;
 * turning the three parts into a date is left to relative-time.ts.
 */
import { Component, input } from '@angular/core';
import { type FieldTree, FormField } from '@angular/forms/signals';
import { FormTextInputComponent } from '#ui/form/form-text-input-component.ts';
import { FormSelectComponent } from '#ui/select/form-select-component.ts';
import { SlTooltipComponent } from '#ui/text/sl-tooltip-component.ts';
import type { RelativeTime } from './relative-time.ts';

const RelativeTimeMessages = { VALUE: 'Amount', UNIT: 'Unit', DIRECTION: 'Direction' } as const;

/**
 * The values must stay equal to the unit keys in relative-time.ts, because fromRelativeTime looks
 * up the length of a unit by this string. The array is typed with plain strings, so the compiler
 * doesn't notice a mismatch here.
 */
const UNIT_OPTIONS = [
  { label: 'Minutes', value: 'minutes' },
  { label: 'Hours', value: 'hours' },
  { label: 'Days', value: 'days' },
];
/**
 * A value other than 'before' is counted as after the start by fromRelativeTime.
 */
const DIRECTION_OPTIONS = [
  { label: 'Before', value: 'before' },
  { label: 'After', value: 'after' },
];

/** A field for a time relative to another one, such as "2 hours before". */
@Component({
  selector: 'sl-form-relative-time-input',
  imports: [FormField, FormSelectComponent, FormTextInputComponent, SlTooltipComponent],
  template: `
    @if (label(); as label) {
      <span class="caption">
        {{ label }}
        @if (tooltip(); as tooltip) {
          <sl-tooltip [label]="tooltip" />
        }
      </span>
    }
    <div class="fields" role="group" [attr.aria-label]="label()">
      <sl-form-text-input
        condensed
        inputType="number"
        placeholder="1"
        [attr.aria-label]="messages.VALUE"
        [formField]="control().timeValue"
      />
      <sl-form-select
        condensed
        [floatingLabel]="false"
        [placeholder]="messages.UNIT"
        [options]="units"
        [formField]="control().timeUnit"
      />
      <sl-form-select
        condensed
        [floatingLabel]="false"
        [placeholder]="messages.DIRECTION"
        [options]="directions"
        [formField]="control().timeDirection"
      />
    </div>
  `,
  styles: `
    :host {
      display: flex;
      align-items: center;
      justify-content: space-between;
      gap: 0.5rem 1rem;
      font: var(--sl-type-body-sm);
    }
    .fields {
      flex: none;
      display: grid;
      grid-template-columns: 5rem 7rem 7rem;
      align-items: start;
      gap: 0.25rem;
    }
    @media (width < 600px) {
      :host {
        flex-direction: column;
        align-items: stretch;
      }
      .fields {
        grid-template-columns: 2fr 3fr 3fr;
      }
    }
  `,
})
export class FormRelativeTimeInputComponent {
  /**
   * Required, because the template binds its children without a fallback.
   */
  readonly control = input.required<FieldTree<RelativeTime>>();
  readonly label = input('');
  /**
   * Shown inside the caption, so it has no effect while the label is empty.
   */
  readonly tooltip = input<string>();

  protected readonly messages = RelativeTimeMessages;
  protected readonly units = UNIT_OPTIONS;
  protected readonly directions = DIRECTION_OPTIONS;
}
