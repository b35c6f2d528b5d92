/*
 * Shows a fixed title and hint in place of a card; the content view uses it when there is no
 * content or no long card for its kind.
 */
import { Component } from '@angular/core';
import { SlEmptyStateComponent } from '#ui/empty-state/sl-empty-state-component.ts';
import { ContentCardsMessages } from '../content-cards-messages.ts';

@Component({
  selector: 'sl-content-unavailable',
  imports: [SlEmptyStateComponent],
  template: `<sl-empty-state
    [title]="messages.UNAVAILABLE"
    [subtitle]="messages.UNAVAILABLE_HINT"
  />`,
  styles: `
    :host {
      display: block;
      padding: 1.5rem;
    }
  `,
})
export class SlContentUnavailableComponent {
  protected readonly messages = ContentCardsMessages;
}
