import { Component, input } from '@angular/core';
import { LandingMessages } from './landing-messages.ts';
import { LegalLinkDirective } from './legal-link-directive.ts';

/**
 * Links to the terms that people accept by continuing. They open in another tab, so that what was
 * typed stays.
 */
@Component({
  selector: 'sl-legal',
  imports: [LegalLinkDirective],
  template: `
    {{ lead() }}
    <a slLegalLink="terms-of-service">{{ messages.TERMS }}</a> &
    <a slLegalLink="privacy-policy">{{ messages.PRIVACY }}</a>
  `,
  styles: `
    :host {
      display: block;
      margin-top: 1.25rem;
      font: var(--sl-type-body-xs);
      color: var(--sl-text-muted);
      text-align: center;
      text-wrap: balance;
    }
    a {
      text-decoration: underline;
    }
  `,
})
export class LegalComponent {
  readonly lead = input<string>(LandingMessages.AGREE);

  protected readonly messages = LandingMessages;
}
