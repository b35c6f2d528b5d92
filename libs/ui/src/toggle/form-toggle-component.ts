import { Component, booleanAttribute, inject, input, model, output } from '@angular/core';
import type { FormValueControl } from '@angular/forms/signals';
import { TRACK_EVENT } from '../press/track-event.ts';
import { SlTooltipComponent } from '../text/sl-tooltip-component.ts';

let toggles = 0;

/** A switch for something that is on or off. */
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
  /** Hides the label, for switches in tables. It stays the accessible name. */
  readonly hideLabel = input(false, { transform: booleanAttribute });
  readonly secondaryLabel = input<string>();
  readonly tooltip = input<string>();
  readonly disabled = input(false, { transform: booleanAttribute });
  /** Names the switch for analytics and tests. */
  readonly id = input<string>();
  /** Set this to false for a switch that asks before it changes, since the user may decline. */
  readonly isTracked = input(true);

  readonly touch = output();

  protected readonly controlId = `sl-toggle-${toggles++}`;

  protected toggle(): void {
    const id = this.id();
    if (id && this.isTracked()) this.trackEvent(id);
    this.value.set(!this.value());
  }
}
