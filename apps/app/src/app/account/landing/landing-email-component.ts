import { Component, Injector, computed, inject, linkedSignal, signal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { Router, RouterLink } from '@angular/router';
import { Actions, ofType } from '@ngrx/effects';
import { SorlaRoleType } from '#domain/role/sorla-role-type.ts';
import { AppRuntimeService } from '#platform/device/app-runtime-service.ts';
import { injectWhenNeeded } from '#platform/load/inject-when-needed.ts';
import { SystemAlertComponent } from '#ui/alert/system-alert-component.ts';
import { FailureService } from '#ui/failure/failure-service.ts';
import { FormTextInputComponent } from '#ui/form/form-text-input-component.ts';
import { SlIconComponent } from '#ui/icon/sl-icon-component.ts';
import { SlPressComponent } from '#ui/press/sl-press-component.ts';
import { AppConfigService } from '#app/core/config/app-config-service.ts';
import { isRosterStreamSsoEnabled } from '#app/core/config/roster-stream-sso-flags.ts';
import { AuthInfoService } from '#app/session/auth-info-service.ts';
import { AuthActions } from '#app/session/auth-store.ts';
import { injectPinCheck } from './inject-pin-check.ts';
import { InvitedNoticeComponent } from './invited-notice-component.ts';
import { LandingFormComponent } from './landing-form-component.ts';
import { LandingMessages } from './landing-messages.ts';
import { LandingService } from './landing-service.ts';
import { LegalComponent } from './legal-component.ts';
import { ssoAbsence } from './sso-absence.ts';
import { type SsoResult, SsoUiComponent } from './sso-ui-component.ts';
import { WelcomeBackComponent } from './welcome-back-component.ts';

/** The first page. The code for its actions loads when they are used. */
@Component({
  selector: 'sl-landing-email',
  imports: [
    FormTextInputComponent,
    InvitedNoticeComponent,
    LandingFormComponent,
    LegalComponent,
    RouterLink,
    SlIconComponent,
    SlPressComponent,
    SsoUiComponent,
    SystemAlertComponent,
    WelcomeBackComponent,
  ],
  templateUrl: './landing-email-component.html',
  styleUrl: './landing-email-component.css',
})
export class LandingEmailComponent {
  private readonly authService = injectWhenNeeded(
    async () => (await import('#app/session/auth/auth-service.ts')).AuthService,
  );
  private readonly accountManager = injectWhenNeeded(
    async () => (await import('#platform/keychain/mobile-account-manager.ts')).MobileAccountManager,
  );
  private readonly injector = inject(Injector);
  private readonly needsPin = injectPinCheck();
  private readonly config = inject(AppConfigService);
  private readonly ssoSetting = computed(() => this.config.getValue('rosterStreamSSOEnabled'));
  private readonly authInfo = inject(AuthInfoService).authInfo;
  private readonly failures = inject(FailureService);
  /** Whether somebody is signing in on this page. What the browser fills in doesn't count. */
  protected hasBegun = !!ssoAbsence.provider();
  private readonly wasSignedIn = signal(!!this.authInfo() && !this.hasBegun);

  protected readonly messages = LandingMessages;
  /**
   * True if the user was signed in before they did anything on this page. Otherwise the form stays
   * during the sign-in.
   */
  protected readonly isSignedIn = computed(() => this.wasSignedIn() && !!this.authInfo());
  protected readonly email = inject(LandingService).email;
  protected readonly password = signal('');
  protected readonly isOpen = signal(!!this.email());
  protected readonly canChooseSso = computed(() => this.ssoSetting() !== 'forced');
  protected readonly usesBroker = linkedSignal(() => isRosterStreamSsoEnabled(this.ssoSetting()));
  /** True if the person came from another service and has no account here. */
  protected readonly isStranger = signal(false);
  /** The stranger's address, if a school has added them already. */
  protected readonly invitedEmail = signal('');

  constructor() {
    const router = inject(Router);
    // The sign-in service was slow. Somebody else may sit at a shared computer by now, so only a kiosk goes on.
    inject(Actions)
      .pipe(ofType(AuthActions.restored), takeUntilDestroyed())
      .subscribe(() => {
        if (this.authInfo()?.role === SorlaRoleType.KIOSK)
          void router.navigateByUrl('/', { replaceUrl: true });
        else if (!this.hasBegun) this.wasSignedIn.set(true);
      });
    if (inject(AppRuntimeService).isNativeApp('ios')) void this.fillIn();
  }

  protected readonly signIn = async (): Promise<string | undefined> => {
    this.hasBegun = true;
    const authService = await this.authService();
    const result = await authService.login(this.email(), this.password());
    if (!result.success) return result.reason;
    await authService.afterSignIn();
    return undefined;
  };

  protected async finishSso({ ssoProviderInfo, detached }: SsoResult): Promise<void> {
    const { email } = ssoProviderInfo;
    this.invitedEmail.set(detached && (await this.needsPin(email)) ? email : '');
    this.isStranger.set(detached);
    if (!detached) await (await this.authService()).afterSignIn();
  }

  /** Fills in the address and password from the device's keychain. */
  private async fillIn(): Promise<void> {
    const saved = await this.accountManager()
      .then(accounts => accounts.getCredentials())
      .catch(this.failures.report);
    if (!saved || this.email() || this.password()) return;
    this.email.set(saved.email);
    this.password.set(saved.password);
    this.isOpen.set(true);
  }

  protected async openMenu({ currentTarget }: Event): Promise<void> {
    const button = currentTarget as HTMLElement;
    const [{ OverlayHost }, { SsoMenuComponent }] = await Promise.all([
      import('#ui/layer/overlay-host.ts'),
      import('./sso-menu-component.ts'),
    ]);
    // The page may have closed meanwhile, because the user has signed in.
    if (!button.isConnected) return;
    const host = this.injector.get(OverlayHost);
    const config = { ariaLabel: this.messages.OPTIONS };
    host.openPopover<boolean>(button, SsoMenuComponent, config).closed.subscribe(usesBroker => {
      if (usesBroker !== undefined) this.usesBroker.set(usesBroker);
    });
  }
}
