import { NgTemplateOutlet } from '@angular/common';
import { Component, type TemplateRef, booleanAttribute, input } from '@angular/core';
import { SlExpansionPanelComponent } from '../expansion-panel/sl-expansion-panel-component.ts';

/**
 * A table row on phones. Unfolding it shows its values. `[picture]` content stands before the
 * title.
 */
@Component({
  selector: 'sl-mobile-card',
  imports: [NgTemplateOutlet, SlExpansionPanelComponent],
  templateUrl: './sl-mobile-card-component.html',
  styleUrl: './sl-mobile-card-component.css',
})
export class SlMobileCardComponent {
  readonly title = input.required<string>();
  readonly subtitle = input<string>();
  readonly imagePath = input<string>();
  readonly alwaysOpen = input(false, { transform: booleanAttribute });
  readonly actions = input<TemplateRef<unknown>>();
}
