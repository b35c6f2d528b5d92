import { Component, input } from '@angular/core';
import { SlIconComponent } from '../icon/sl-icon-component.ts';

/** An icon beside a text with an explanation in its tooltip. */
@Component({
  selector: 'sl-tooltip',
  imports: [SlIconComponent],
  template: `
    <sl-icon iconName="sl-info" role="img" tabindex="0" data-hint="" [attr.aria-label]="label()" />
  `,
  styles: `
    :host {
      --sl-icon-size: 1.25em;
      --sl-icon-vert-align: text-bottom;
      color: var(--sl-text-muted);
    }
    sl-icon {
      border-radius: 50%;
    }
  `,
})
export class SlTooltipComponent {
  readonly label = input.required<string>();
}
