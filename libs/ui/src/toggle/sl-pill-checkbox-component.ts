/*
 * Makes the host element itself the checkbox: click, Enter and Space all lead to `toggle`, which
 * flips `checked`, and the host bindings derive the ARIA state and classes from it. Leaving the
 * element emits `touch`.
 */
import { Component, booleanAttribute, input, model, output } from '@angular/core';
import type { FormCheckboxControl } from '@angular/forms/signals';
import { SlIconComponent } from '../icon/sl-icon-component.ts';

/** A checkbox in the shape of a pill. Its content is the label. */
@Component({
  selector: 'sl-pill-checkbox',
  imports: [SlIconComponent],
  template: `
    <ng-content />
    @if (icon(); as icon) {
      <sl-icon [iconName]="icon" />
    }
  `,
  styleUrl: './sl-pill-checkbox-component.css',
  host: {
    role: 'checkbox',
    '[tabindex]': 'disabled() ? -1 : 0',
    '[attr.aria-checked]': 'checked()',
    '[attr.aria-disabled]': 'disabled()',
    '[class.sl-pill-checkmark-checked]': 'checked()',
    '[class.sl-pill-checkmark-unchecked]': '!checked()',
    '[class.sl-pill-checkmark-has-icon]': 'icon()',
    '[class.sl-pill-checkmark-disabled]': 'disabled()',
    '(click)': 'toggle($event)',
    '(keydown.enter)': 'toggle($event)',
    '(keydown.space)': 'toggle($event)',
    '(blur)': 'touch.emit()',
  },
})
export class SlPillCheckboxComponent implements FormCheckboxControl {
  readonly checked = model(false);
  readonly icon = input('check');
  readonly disabled = input(false, { transform: booleanAttribute });

  readonly touch = output();

  protected toggle(event: Event): void {
    // Keeps Space from scrolling the page, also while the pill is disabled.
    event.preventDefault();
    // `tabindex` -1 only takes the pill out of the tab order. Clicks still arrive, since the host
    // is no native control, so the state is checked here.
    if (!this.disabled()) this.checked.set(!this.checked());
  }
}
