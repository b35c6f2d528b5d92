import { Component, input } from '@angular/core';
import { LandingMessages } from './landing-messages.ts';

/** What people agree to by going on. The pages open beside what they have typed. */
@Component({
  selector: 'sl-legal',
  template: `
    {{ lead() }}
    <a href="legal/terms-of-service.html" target="_blank" rel="noopener">{{ messages.TERMS }}</a> &
    <a href="legal/privacy-policy.html" target="_blank" rel="noopener">{{ messages.PRIVACY }}</a>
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
