import { Component, inject, output } from '@angular/core';
import type { SsoProviderInfo } from '#platform/identity/sso-sign-in.ts';
import { SlBtnComponent } from '#ui/button/sl-btn-component.ts';
import { type SsoResult, SsoUiComponent } from '#app/account/landing/sso-ui-component.ts';
import { SsoService } from '#app/session/auth/sso-service.ts';
import { Landing2Service } from '../landing2-service.ts';
import { OnboardingMessages } from '../onboarding-messages.ts';

/**
 * Offers to sign up through another service. On a shared device, an identity that is already there
 * may be the previous user's, so it can be dropped.
 */
@Component({
  selector: 'sl-sso-sign-up',
  imports: [SlBtnComponent, SsoUiComponent],
  template: `
    @if (identity(); as identity) {
      <p>{{ messages.SSO_AS }} {{ identity.email || identity.firstName }}</p>
      <sl-btn variant="text" wide (pressed)="sso.forgetDetached()">{{
        messages.SSO_FORGET
      }}</sl-btn>
    } @else {
      <p>{{ messages.OR_SIGN_UP }}</p>
      <sl-sso-ui (authSuccess)="finish($event)" />
    }
  `,
  styles: `
    p {
      display: flex;
      align-items: center;
      gap: 0.75rem;
      margin: 1.25rem 0;
      font: var(--sl-type-body-sm);
      color: var(--sl-text-muted);
    }
    p::before,
    p::after {
      content: '';
      flex: 1;
      border-top: 1px solid var(--sl-border);
    }
  `,
  // When a field loses the focus, its error appears and would move the button away from the
  // pointer.
  host: { '(mousedown)': '$event.preventDefault()' },
})
export class SsoSignUpComponent {
  /** Emits when somebody without an account has returned from the service. */
  readonly detached = output<SsoProviderInfo>();

  protected readonly messages = OnboardingMessages;
  protected readonly identity = inject(Landing2Service).sso;
  protected readonly sso = inject(SsoService);

  protected finish(result: SsoResult): void {
    if (result.detached) this.detached.emit(result.ssoProviderInfo);
  }
}
