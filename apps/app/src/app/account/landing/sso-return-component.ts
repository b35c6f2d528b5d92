import { Location } from '@angular/common';
import { Component, inject, signal } from '@angular/core';
import { ActivatedRoute, Router } from '@angular/router';
import { SsoErrorCode } from '#domain/sso/sso-error-code.ts';
import { Monitoring } from '#platform/monitoring/monitoring.ts';
import { SystemAlertSnackBarService } from '#ui/alert/system-alert-snack-bar-service.ts';
import { SlBtnComponent } from '#ui/button/sl-btn-component.ts';
import { FailureService } from '#ui/failure/failure-service.ts';
import { SlSpinnerComponent } from '#ui/spinner/sl-spinner-component.ts';
import { AuthService } from '#app/session/auth/auth-service.ts';
import { RosterStreamSsoService } from '#app/session/auth/roster-stream-sso-service.ts';
import { SsoService } from '#app/session/auth/sso-service.ts';
import { validateState } from '#app/session/auth/sso-state.ts';
import { AccountMessages, ssoFailure } from './account-messages.ts';
import { LandingMessages } from './landing-messages.ts';
import { SSO_PROVIDERS } from './sso-providers.ts';

/**
 * The page to which Clever (with `accessToken`) and the broker of the school's roster (with `code`)
 * return. People who didn't start the sign-in here are asked first whether they want to sign in.
 */
@Component({
  selector: 'sl-rosterstream-callback',
  imports: [SlBtnComponent, SlSpinnerComponent],
  template: `
    @if (isAsking()) {
      <h1 class="header-lg">{{ messages.PORTAL_TITLE }}</h1>
      <p>{{ messages.PORTAL_HINT }}</p>
      <sl-btn size="large" wide (pressed)="signIn()">{{ messages.PORTAL_SIGN_IN }}</sl-btn>
      <sl-btn variant="text" (pressed)="leave()">{{ messages.CANCEL }}</sl-btn>
    } @else {
      <sl-spinner />
    }
  `,
  styles: `
    :host {
      display: grid;
      gap: 1rem;
    }
    sl-spinner {
      justify-self: center;
    }
  `,
})
export default class SsoReturnComponent {
  private readonly authService = inject(AuthService);
  private readonly monitoring = inject(Monitoring);
  private readonly rosterStream = inject(RosterStreamSsoService);
  private readonly router = inject(Router);
  private readonly snackBar = inject(SystemAlertSnackBarService);
  private readonly sso = inject(SsoService);
  private readonly failures = inject(FailureService);

  private readonly query = inject(ActivatedRoute).snapshot.queryParams as Readonly<
    Partial<Record<'accessToken' | 'code' | 'error' | 'provider' | 'state', string>>
  >;
  /** Anybody can make a link to this page, so only known names are shown. */
  private readonly provider =
    SSO_PROVIDERS.find(({ id }) => id === this.query.provider?.toLowerCase())?.id ?? 'Sorla';

  protected readonly messages = AccountMessages;
  protected readonly isAsking = signal(false);

  constructor() {
    // The token must not stay in the browser's history.
    inject(Location).replaceState('/landing/email');
    const { accessToken, code, error, state = '' } = this.query;
    const origin = validateState(state);
    // Shows the service's own message only if the sign-in started here, and only if it is a
    // sentence and not a code such as "access_denied".
    const isReadable = origin === 'here' && error?.includes(' ');
    if (error) this.fail(error, isReadable ? error : undefined);
    else if (!accessToken && !code) this.fail(SsoErrorCode.CODE_REQUIRED);
    else if (origin === 'unknown') this.fail(SsoErrorCode.INVALID_STATE);
    else if (origin === 'portal') this.isAsking.set(true);
    else void this.signIn();
  }

  protected async signIn(): Promise<void> {
    this.isAsking.set(false);
    const { accessToken, code = '' } = this.query;
    try {
      const result = accessToken
        ? await this.sso.loginWithCustomOauth(this.provider, accessToken)
        : await this.rosterStream.login(code);
      if (result.success) {
        await this.authService.afterSignIn();
        return;
      }
      // These people have no account, so trying again would not help.
      const isStranger = accessToken && result.hash === SsoErrorCode.SORLA_USER_NOT_FOUND;
      const reason = isStranger ? LandingMessages.NO_ACCOUNT : code && result.reason;
      this.fail(result.hash || SsoErrorCode.UNKNOWN_ERROR, reason);
    } catch (error) {
      this.failures.report(error);
      this.fail(SsoErrorCode.UNKNOWN_ERROR);
    }
  }

  protected leave(): void {
    void this.router.navigateByUrl('/landing');
  }

  private fail(code: string, message?: string): void {
    this.monitoring.capture(new Error(`Rosterstream login error: ${code}`), {
      provider: this.provider,
      message,
    });
    this.snackBar.error(message || ssoFailure(this.provider));
    this.leave();
  }
}
