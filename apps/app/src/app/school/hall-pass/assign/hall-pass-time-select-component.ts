/*
 * Offers the duration as a toggle group, or as a text field after the user asks for another
 * duration. Both write to the same value, so switching between them keeps the selection. The
 * options are the common durations plus the type's default and the current value, without
 * duplicates and in ascending order.
 */
import { Component, computed, input, linkedSignal, model } from '@angular/core';
import { SlBtnComponent } from '#ui/button/sl-btn-component.ts';
import { FormTextInputComponent } from '#ui/form/form-text-input-component.ts';
import { ToggleGroupComponent } from '#ui/toggle-group/toggle-group-component.ts';
import { HallPassAssignLabels } from './hall-pass-assign-labels.ts';

const DEFAULT_VALUES = [3, 5, 10];

/**
 * Selects the duration of a pass in minutes: a common one, the type's default, or a typed number.
 */
@Component({
  selector: 'sl-hall-pass-time-select',
  imports: [FormTextInputComponent, SlBtnComponent, ToggleGroupComponent],
  template: `
    @if (customAmount()) {
      <sl-btn
        variant="icon"
        icon="left-arrow-active"
        [tooltip]="labels.USUAL_DURATIONS"
        [canGrow]="false"
        (pressed)="customAmount.set(false)"
      />
      <sl-form-text-input
        condensed
        autofocus
        inputMode="numeric"
        autoComplete="off"
        maxlength="3"
        [label]="labels.CUSTOM_DURATION"
        [value]="value() ? '' + value() : ''"
        (input)="onCustomInput($event)"
      />
    } @else {
      <sl-toggle-group
        [label]="labels.DURATION_LABEL"
        [options]="options()"
        [value]="value()"
        (valueChange)="value.set($any($event))"
      />
      <sl-btn
        variant="icon"
        icon="more_horiz"
        [tooltip]="labels.OTHER_DURATION"
        [canGrow]="false"
        (pressed)="customAmount.set(true)"
      />
    }
  `,
  styles: `
    :host {
      display: flex;
      align-items: center;
      gap: 0.5rem;
    }
    sl-toggle-group,
    sl-form-text-input {
      flex: 1;
    }
  `,
  host: { '[class.custom-amount]': 'customAmount()' },
})
export class HallPassTimeSelectComponent {
  /** 0 while nothing is selected. */
  readonly value = model(0);
  /**
   * A default of 7 gives the options 3, 5, 7 and 10. A default of 5 adds nothing, and 0 is
   * filtered out.
   */
  readonly defaultHPTypeDuration = input(0);

  protected readonly labels = HallPassAssignLabels;
  /**
   * Returns to the toggle group when the default changes, for example after another type was
   * chosen. Two types with the same default do not trigger this.
   */
  protected readonly customAmount = linkedSignal({
    source: this.defaultHPTypeDuration,
    computation: () => false,
  });
  /** Contains a typed number too, so that the selected duration is always visible. */
  protected readonly options = computed(() =>
    [...new Set([...DEFAULT_VALUES, this.defaultHPTypeDuration(), this.value()])]
      .filter(Boolean)
      .sort((a, b) => a - b)
      .map(value => ({ label: String(value), value })),
  );

  protected onCustomInput({ target }: Event): void {
    const field = target as HTMLInputElement;
    // Removes everything but digits in the field itself. If "5" becomes "5x", the value stays 5,
    // so the binding would not run and the "x" would remain visible.
    field.value = field.value.replace(/\D/g, '');
    // An empty field gives 0, which means that nothing is selected.
    this.value.set(Number(field.value));
  }
}
