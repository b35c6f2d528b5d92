/*
 * Draws one native radio input for each anchor in a grid of three columns and acts as a control of
 * a signal form. The value model alone decides which input is checked, and a change writes the
 * chosen anchor back to it. The label names the whole group for screen readers, while each input
 * has its own title.
 */
import { Component, booleanAttribute, input, model, output } from '@angular/core';
import type { FormValueControl } from '@angular/forms/signals';
import type { Banner_HeadlineOptions_Anchor as Anchor } from '#generated/banner';
import { ANCHORS } from './banner-admin-service.ts';

/** Selects the position of a headline on its banner. */
@Component({
  selector: 'sl-anchor-selector',
  template: `
    @for (anchor of anchors; track anchor.value) {
      <input
        type="radio"
        name="sl-anchor"
        [checked]="anchor.value === value()"
        [disabled]="disabled()"
        [title]="anchor.label"
        [attr.aria-label]="anchor.label"
        (change)="value.set(anchor.value)"
        (blur)="touch.emit()"
      />
    }
  `,
  styles: `
    :host {
      display: grid;
      grid-template-columns: repeat(3, 1fr);
      gap: 2px;
      max-width: 12rem;
    }
    input {
      appearance: none;
      height: 1.75rem;
      margin: 0;
      border: 1px solid var(--sl-border-control);
      border-radius: 4px;
      background: var(--sl-bg-card);
      cursor: pointer;
    }
    input:checked {
      border-color: var(--sl-primary);
      background: var(--sl-primary);
    }
    input:disabled {
      opacity: 0.5;
      cursor: default;
    }
    @media (forced-colors: active) {
      input {
        appearance: auto;
      }
    }
  `,
  host: { role: 'radiogroup', '[attr.aria-label]': 'label()' },
})
export class SlAnchorSelectorComponent implements FormValueControl<Anchor> {
  /**
   * Starts with the first entry of ANCHORS, so that list must not be empty.
   */
  readonly value = model<Anchor>(ANCHORS[0]!.value);
  readonly label = input.required<string>();
  /**
   * The transform lets a bare disabled attribute in a template count as true.
   */
  readonly disabled = input(false, { transform: booleanAttribute });
  /**
   * Emitted when a radio loses focus, even if the focus only moves to another radio of the group.
   */
  readonly touch = output();

  protected readonly anchors = ANCHORS;
}
