import { Component } from '@angular/core';
import { RosteringMessages } from './rostering-messages.ts';

/** Replaces the rostering page for everybody who may not see the credentials of the SIS. */
@Component({
  selector: 'sl-pr-owners-only',
  template: '<h2>{{ texts.NON_ACCOUNT_MANAGE_MSG }}</h2>',
  styles: `
    h2 {
      padding: 1.5rem 1.75rem;
      font: var(--sl-type-header-md);
    }
  `,
})
export class OwnersOnlyComponent {
  protected readonly texts = RosteringMessages;
}
