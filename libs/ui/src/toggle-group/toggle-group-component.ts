import { DecimalPipe } from '@angular/common';
import {
  ApplicationRef,
  Component,
  booleanAttribute,
  inject,
  input,
  model,
  output,
} from '@angular/core';
import type { FormValueControl } from '@angular/forms/signals';
import { SlIconComponent } from '../icon/sl-icon-component.ts';
import { TRACK_EVENT } from '../press/track-event.ts';

export interface ToggleGroupOption {
  readonly label: string;
  readonly value: unknown;
  readonly disabled?: boolean | undefined;
  readonly icon?: string | undefined;
  /** The icon's colour, as CSS. */
  readonly color?: string | undefined;
  readonly count?: number | undefined;
  /** Names the choice for analytics and tests. */
  readonly id?: string;
}

let groups = 0;

/** A few options side by side, one of which is always selected. */
@Component({
  selector: 'sl-toggle-group',
  imports: [DecimalPipe, SlIconComponent],
  template: `
    @for (option of options(); track option.value) {
      <label>
        <input
          type="radio"
          [name]="group"
          [checked]="option.value === value()"
          [disabled]="disabled() || option.disabled"
          [attr.data-test]="option.id"
          (click)="noteClick(option)"
          (change)="choose(option)"
        />
        @if (option.icon) {
          <sl-icon [iconName]="option.icon" [iconColor]="option.color" />
        }
        {{ option.label }}
        @if (option.count !== undefined) {
          <span class="count">{{ option.count | number }}</span>
        }
      </label>
    }
  `,
  styleUrl: './toggle-group-component.css',
  host: { role: 'radiogroup', '[attr.aria-label]': 'label()' },
})
export class ToggleGroupComponent implements FormValueControl<unknown> {
  readonly value = model<unknown>(null);
  readonly options = input.required<readonly ToggleGroupOption[]>();
  readonly label = input.required<string>();
  readonly disabled = input(false, { transform: booleanAttribute });
  /** Emits when the selected option is pressed again. */
  readonly reselected = output();

  protected readonly group = `sl-toggle-group-${groups++}`;
  private readonly application = inject(ApplicationRef);
  private readonly trackEvent = inject(TRACK_EVENT);

  protected noteClick({ value }: ToggleGroupOption): void {
    if (value === this.value()) this.reselected.emit();
  }

  protected choose({ id, value }: ToggleGroupOption): void {
    if (id) this.trackEvent(id);
    this.value.set(value);
    // The owner may revert the selection before the next rendering. Render now, so that the change
    // and its reversal are both visible to Angular.
    this.application.tick();
  }
}
