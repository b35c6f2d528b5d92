import { Location } from '@angular/common';
import { Component, booleanAttribute, inject, input } from '@angular/core';
import { SlBtnComponent } from '../button/sl-btn-component.ts';

/** The last row of a form that fills the page, with "Back" and the page's own buttons. */
@Component({
  selector: 'sl-layout-footer',
  imports: [SlBtnComponent],
  template: `
    <sl-btn variant="text" size="large" (pressed)="location.back()">{{ backButtonLabel() }}</sl-btn>
    <ng-content />
  `,
  styles: `
    :host {
      display: flex;
      align-items: center;
      justify-content: flex-end;
      gap: 0.5rem;
    }
    :host(.spread) {
      justify-content: space-between;
    }
  `,
  host: { '[class.spread]': 'enableBackButton()' },
})
export class SlLayoutFooterComponent {
  /** Moves the back button to the start of the row, apart from the page's own buttons. */
  readonly enableBackButton = input(false, { transform: booleanAttribute });
  readonly backButtonLabel = input('Back');

  protected readonly location = inject(Location);
}
