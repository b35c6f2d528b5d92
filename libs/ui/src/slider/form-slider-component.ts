/*
 * Makes a native range input usable as a control of a signal form. The model sets the input and
 * the formatted text beside the label, and `slide` writes the user's movements back to the model.
 * Leaving the input emits `touch`.
 */
import { Component, booleanAttribute, input, model, output } from '@angular/core';
import type { FormValueControl } from '@angular/forms/signals';

/** A slider for a number whose effect matters more than its exact value. */
@Component({
  selector: 'sl-form-slider',
  template: `
    <label>
      <span>{{ label() }}</span>
      <output>{{ format()(value()) }}</output>
      <input
        type="range"
        [min]="from()"
        [max]="to()"
        [step]="step()"
        [value]="value()"
        [disabled]="disabled()"
        (input)="slide($event)"
        (blur)="touch.emit()"
      />
    </label>
  `,
  styles: `
    label {
      display: grid;
      grid-template-columns: 1fr auto;
      gap: 0.5rem;
      font: var(--sl-type-label-md);
    }
    output {
      color: var(--sl-text-muted);
      font-variant-numeric: tabular-nums;
    }
    input {
      grid-column: 1 / -1;
      width: 100%;
      height: 1.5rem;
      accent-color: var(--sl-primary);
    }
  `,
})
export class FormSliderComponent implements FormValueControl<number> {
  /**
   * The template binds this after `min` and `max`, because a range input clamps a value as it is
   * assigned. Set earlier, 150 of 200 would be cut to the native maximum of 100.
   */
  readonly value = model(0);
  readonly label = input.required<string>();
  readonly from = input(0);
  readonly to = input(100);
  /**
   * Counted from `from`: with 5 and a step of 10, the slider stops at 5, 15, 25 and so on.
   */
  readonly step = input(1);
  /** Formats the value beside the label. */
  readonly format = input<(value: number) => string>(String);
  readonly disabled = input(false, { transform: booleanAttribute });
  readonly touch = output();

  /**
   * Runs during the drag and not just at its end, because it handles `input` rather than `change`.
   */
  protected slide({ target }: Event): void {
    this.value.set((target as HTMLInputElement).valueAsNumber);
  }
}
