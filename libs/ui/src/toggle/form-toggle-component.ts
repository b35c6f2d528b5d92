import { Component, booleanAttribute, inject, input, model, output } from '@angular/core';
import type { FormValueControl } from '@angular/forms/signals';
import { TRACK_EVENT } from '../press/track-event.ts';
import { SlTooltipComponent } from '../text/sl-tooltip-component.ts';

let toggles = 0;

/** Switches something on and off. */
@Component({
  selector: 'sl-form-toggle',
  imports: [SlTooltipComponent],
  templateUrl: './form-toggle-component.html',
  styleUrl: './form-toggle-component.css',
  host: { '[class.disabled]': 'disabled()' },
})
export class FormToggleComponent implements FormValueControl<boolean> {
  private readonly trackEvent = inject(TRACK_EVENT);

  readonly value = model(false);
  readonly label = input('');
  /** In a table the column tells what is switched; the label is for those who can't see it. */
  readonly hideLabel = input(false, { transform: booleanAttribute });
  readonly secondaryLabel = input<string>();
  readonly tooltip = input<string>();
  readonly disabled = input(false, { transform: booleanAttribute });
  /** Names the switch for analytics and tests. */
  readonly id = input<string>();
  /** Off for a switch that asks first: the answer may be no. */
  readonly isTracked = input(true);

  readonly touch = output();

  protected readonly controlId = `sl-toggle-${toggles++}`;

  protected toggle(): void {
    const id = this.id();
    if (id && this.isTracked()) this.trackEvent(id);
    this.value.set(!this.value());
  }
}
