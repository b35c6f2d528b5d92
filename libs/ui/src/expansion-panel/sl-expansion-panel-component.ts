/*
 * Builds on the native `details` element, so the browser does the folding and keeps the open
 * state. Content marked `head` replaces the plain `slExpansionPanel` text in the summary.
 */
import { Component, input } from '@angular/core';
import { SlIconComponent } from '../icon/sl-icon-component.ts';

/**
 * Content that unfolds when its title is pressed: `<details
 * slExpansionPanel="Notifications">…</details>`.
 */
@Component({
  selector: 'details[slExpansionPanel]',
  imports: [SlIconComponent],
  template: `
    <summary>
      <ng-content select="[head]">{{ slExpansionPanel() }}</ng-content>
      <sl-icon iconName="sl-chevron-down" />
    </summary>
    <ng-content />
  `,
  styleUrl: './sl-expansion-panel-component.css',
})
export class SlExpansionPanelComponent {
  readonly slExpansionPanel = input('');
}
