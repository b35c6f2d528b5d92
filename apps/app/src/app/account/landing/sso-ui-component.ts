/*
 * Offers the sign-in buttons and carries a person through leaving for a service and coming back. A
 * press marks one button as loading and takes one of three ways: the broker, Clever or the
 * identity service. For the last, the choice is also kept in session storage, so that a page
 * created after the return knows that a result may be due and asks for it. The work runs through
 * `attempt`, which loads the sign-in service and turns a failure into a message.
 */
import { Component, computed, inject, input, output, signal } from '@angular/core';
import { Router } from '@angular/router';
import type { SsoProviderInfo } from '#platform/identity/sso-sign-in.ts';
import { injectWhenNeeded } from '#platform/load/inject-when-needed.ts';
import { Monitoring } from '#platform/monitoring/monitoring.ts';
import { SystemAlertSnackBarService } from '#ui/alert/system-alert-snack-bar-service.ts';
import { failureReason } from '#ui/failure/failure-reason.ts';
import { SlPressComponent } from '#ui/press/sl-press-component.ts';
import { SlSpinnerComponent } from '#ui/spinner/sl-spinner-component.ts';
import { AppConfigService } from '#app/core/config/app-config-service.ts';
import type { SsoService } from '#app/session/auth/sso-service.ts';
import { AuthInfoService } from '#app/session/auth-info-service.ts';
import { LandingMessages } from './landing-messages.ts';
import { ssoAbsence } from './sso-absence.ts';
import { SSO_PROVIDERS } from './sso-providers.ts';

export interface SsoResult {
  readonly ssoProviderInfo: SsoProviderInfo;
  /** Whether the person has no account here. */
  readonly detached: boolean;
}

/** A button for each service through which people can sign in. They return to the same page. */
@Component({
  selector: 'sl-sso-ui',
  imports: [SlPressComponent, SlSpinnerComponent],
  template: `
    @for (provider of providers(); track provider.id) {
      <button
        type="button"
        class="button outlined large wide choice"
        slPress
        [loading]="loading() === provider.id"
        [disabled]="!!loading() && loading() !== provider.id"
        (pressed)="signInWith(provider)"
      >
        @if (loading() === provider.id) {
          <sl-spinner />
        } @else {
          <img [src]="'sso/' + provider.id + '-sso-logo.svg'" alt="" />
        }
        {{ provider.text }}
      </button>
    }
  `,
  styles: `
    :host {
      display: grid;
      gap: 0.625rem;
    }
    img {
      width: 1.25rem;
      height: 1.25rem;
    }
  `,
  // When people return without having signed in, the buttons must work again, in browsers and in
  // the phone shell.
  host: { '(window:pageshow)': '$event.persisted && stop()', '(document:resume)': 'resume()' },
})
export class SsoUiComponent {
  private readonly authInfo = inject(AuthInfoService);
  private readonly config = inject(AppConfigService);
  private readonly monitoring = inject(Monitoring);
  private readonly snackBar = inject(SystemAlertSnackBarService);
  /**
   * The address at creation; later navigation doesn't change it.
   */
  private readonly url = inject(Router).url;
  private readonly rosterStream = injectWhenNeeded(
    async () =>
      (await import('#app/session/auth/roster-stream-sso-service.ts')).RosterStreamSsoService,
  );
  /**
   * The import at the top is for the type only, so the code of the service isn't loaded until this
   * function runs.
   */
  private readonly sso = injectWhenNeeded(
    async () => (await import('#app/session/auth/sso-service.ts')).SsoService,
  );

  /** Sends everybody through the broker of the school's roster. */
  readonly usesBroker = input(false);

  /** Emits when somebody has returned from a service. */
  readonly authSuccess = output<SsoResult>();

  /**
   * After a return with a stored provider, its button shows the spinner from the first rendering.
   * Null means that nobody is away.
   */
  protected readonly loading = signal<string | null>(ssoAbsence.provider());
  protected readonly providers = computed(() => {
    const { loginEnabled } = this.config.getValue('clever');
    // `/landing/clever?x=1` splits into an empty text, `landing`, `clever` and `x=1`, so Clever is
    // offered there even if the configuration has it off. Whole parts are compared, so
    // `/cleverness` wouldn't match.
    const hasClever = loginEnabled || this.url.split(/[/?#]/).includes('clever');
    // Without the broker and Clever, Google and Microsoft remain. ClassLink appears only with the
    // broker.
    return SSO_PROVIDERS.filter(
      ({ way }) => this.usesBroker() || way === 'identity' || (way === 'clever' && hasClever),
    );
  });

  constructor() {
    if (this.loading()) void this.attempt(service => this.takeResult(service));
  }

  protected async signInWith({ id, way }: (typeof SSO_PROVIDERS)[number]): Promise<void> {
    this.loading.set(id);
    await this.attempt(async service => {
      if (this.usesBroker()) {
        (await this.rosterStream()).initiateLogin(id);
      } else if (way === 'clever') {
        // Clever and the broker return to a page of their own, so no absence is stored for them. A
        // stored one would make this component look for an identity result.
        service.signInWithClever();
      } else if (way === 'identity') {
        // Must be stored before the call, which may leave the page so that nothing after it runs.
        ssoAbsence.start(id);
        if (await service.signInWithIdentityProvider(id)) await this.takeResult(service);
        else this.stop();
      }
    });
  }

  protected stop(): void {
    // The stored mark and the signal are cleared together; with the mark left behind, the next
    // page would start with a spinner.
    ssoAbsence.end();
    this.loading.set(null);
  }

  /** The identity service reports by itself whether the user has returned with a result. */
  protected resume(): void {
    // A stored provider means that the identity service has yet to answer, so its button keeps
    // loading. After Clever or the broker nothing is stored, and the buttons are freed here.
    if (!ssoAbsence.provider()) this.stop();
  }

  private async takeResult(service: SsoService): Promise<void> {
    // Cleared before the wait, so that a reload meanwhile doesn't ask for the same result again.
    ssoAbsence.end();
    const hasResult = await service.takeIdentityResult();
    this.loading.set(null);
    const info = this.authInfo.ssoProviderInfo();
    // Without a result or without details nothing is emitted, and the buttons simply work again.
    if (hasResult && info) this.authSuccess.emit(info);
  }

  private async attempt(work: (service: SsoService) => Promise<void>): Promise<void> {
    try {
      // The service is loaded inside the `try`, so a failed download is reported like a failed
      // sign-in.
      await work(await this.sso());
    } catch (error) {
      this.stop();
      this.monitoring.capture(error);
      // Falls back to the error's own message when no reason is known for it.
      const reason = failureReason(error) ?? (error as Error).message;
      this.snackBar.error(LandingMessages.SSO_FAILED + reason);
    }
  }
}
