/*
 * Offers sign-up through another service and passes on one of its outcomes. The offer vanishes
 * while usingSso is true. Until then sl-sso-ui reports each success to tell, which emits detached
 * only for a result marked so; any other success ends here and the parent hears nothing.
 */
import { Component, inject, output } from '@angular/core';
import type { SsoProviderInfo } from '#platform/identity';
import { SsoUiComponent } from '../landing/index.ts';
import { Landing2Service } from './landing2-service.ts';
import { OnboardingMessages } from './onboarding-messages.ts';

/** Offers to sign up by way of another service, once. */
@Component({
  selector: 'sl-sso-sign-up',
  imports: [SsoUiComponent],
  template: `
    @if (!usingSso()) {
      <p>{{ messages.OR_SIGN_UP }}</p>
      <sl-sso-ui (authSuccess)="tell($event)" />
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
})
export class SsoSignUpComponent {
  /** Somebody has come back who has no account yet. */
  readonly detached = output<SsoProviderInfo>();

  protected readonly messages = OnboardingMessages;
  /**
   * The function is kept, not its result, so the template reads the current value.
   */
  protected readonly usingSso = inject(Landing2Service).usingSso;

  protected tell(result: { ssoProviderInfo: SsoProviderInfo; detached: boolean }): void {
    if (result.detached) this.detached.emit(result.ssoProviderInfo);
  }
}
