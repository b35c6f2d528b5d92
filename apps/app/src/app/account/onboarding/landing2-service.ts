import { Injector, Service, computed, inject, linkedSignal, signal } from '@angular/core';
import { Router } from '@angular/router';
import { LandingManager } from '#generated/services/landing_manager';
import type { SsoProviderInfo } from '#platform/identity/sso-sign-in.ts';
import { SystemAlertSnackBarService } from '#ui/alert/system-alert-snack-bar-service.ts';
import { FailureService } from '#ui/failure/failure-service.ts';
import { grpcClient } from '#wire/client/grpc-client.ts';
import { AnalyticsService } from '#app/core/analytics/analytics-service.ts';
import { RegionsService } from '#app/core/regions/regions-service.ts';
import { AccountService } from '#app/session/auth/account-service.ts';
import type { AuthResult } from '#app/session/auth/auth-result.ts';
import { AuthService } from '#app/session/auth/auth-service.ts';
import { AuthInfoService } from '#app/session/auth-info-service.ts';
import type { Invitation } from './join/invitation-service.ts';
import { EMPTY_SIGN_UP, type SignUpData, keptSignUp } from './kept-sign-up.ts';
import type { SignUpFlow } from './sign-up-images-service.ts';

/**
 * Collects the data of the steps for joining and for creating a Sorla, while people move between
 * them.
 */
@Service()
export class Landing2Service {
  private readonly accountService = inject(AccountService);
  private readonly analytics = inject(AnalyticsService);
  private readonly authInfo = inject(AuthInfoService);
  private readonly authService = inject(AuthService);
  private readonly client = grpcClient(LandingManager);
  private readonly injector = inject(Injector);
  private readonly regions = inject(RegionsService);
  private readonly router = inject(Router);
  private readonly snackBar = inject(SystemAlertSnackBarService);
  private readonly failures = inject(FailureService);

  /**
   * What was typed before the page was reloaded. Whoever comes from another page may be somebody else, because a tab
   * that leaves by an address keeps the data.
   */
  private readonly kept = this.router.navigated ? EMPTY_SIGN_UP : keptSignUp.read();

  /** The data from another service, if the person came from one and has no account yet. */
  readonly sso = computed(() => {
    const info = this.authInfo.ssoProviderInfo();
    return info?.detached ? info.ssoProviderInfo : undefined;
  });

  /** Fills in the data from the service when it arrives. The rest stays as it was typed. */
  readonly personalData = linkedSignal<SsoProviderInfo | undefined, SignUpData['personalData']>({
    source: this.sso,
    computation: (sso, previous) => ({
      ...(previous?.value ?? this.kept.personalData),
      ...(sso?.firstName && { firstName: sso.firstName }),
      ...(sso?.lastName && { lastName: sso.lastName }),
      ...(sso?.email && { email: sso.email }),
    }),
  });
  readonly password = signal('');
  /** The ID of a ready-made avatar. A picked file takes precedence over it. */
  readonly personAvatarAssetId = signal('');
  readonly personAvatarFile = signal<File | undefined>(undefined);

  /** The invitation to the Sorla that the person joins. */
  readonly invitation = signal<Invitation | undefined>(undefined);
  /** The address to which the PIN was sent. */
  readonly joinEmail = signal(this.kept.joinEmail);

  /** The Sorla to create. */
  readonly sorlaData = signal(this.kept.sorlaData);
  readonly sorlaLogoFile = signal<File | undefined>(undefined);
  readonly emailVerificationCode = signal('');
  private readonly verifiedEmail = signal('');
  private readonly codeSentTo = signal(this.kept.codeSentTo);
  private codeSentBefore = this.kept.codeSentTo;

  readonly data = computed<SignUpData>(() => ({
    personalData: this.personalData(),
    sorlaData: this.sorlaData(),
    joinEmail: this.joinEmail(),
    codeSentTo: this.codeSentTo(),
  }));

  /** Some Sorlas give everybody who joins the same role, so there is none to choose. */
  readonly needsRole = computed(() => !!this.invitation()?.sorlaInfo.allowedRoleTypeInfo.length);

  readonly usingSso = computed(() => !!this.sso());
  /** An address that comes from the service can't be changed. Some services don't send one. */
  readonly emailDisabled = computed(() => !!this.sso()?.email);
  readonly isEmailVouchedFor = computed(() => !!this.sso()?.emailVerified);
  readonly isEmailVerified = computed(() => this.personalData().email === this.verifiedEmail());

  /** If the Sorla offers only one role, it is chosen automatically. */
  accept(invitation: Invitation): void {
    const roles = invitation.sorlaInfo.allowedRoleTypeInfo.map(({ roleType }) => roleType);
    this.invitation.set(invitation);
    this.personalData.update(data => {
      const isOffered = roles.includes(data.roleType);
      const roleType = isOffered ? data.roleType : roles.length === 1 ? roles[0]! : '';
      return { ...data, roleType };
    });
  }

  /**
   * Whether somebody already has the address that another service has named. Typed addresses are
   * checked by their field.
   */
  async isEmailTaken(): Promise<boolean> {
    const { email } = this.personalData();
    return this.emailDisabled() && !(await this.regions.emailUniqueInRegions(email));
  }

  async sendVerificationCode(): Promise<void> {
    const { email } = this.personalData();
    await this.client.sendEmailVerification({ email });
    this.codeSentTo.set(email);
  }

  /** Whether the person is reading the code that was sent before a reload. True only once. */
  resumesVerification(): boolean {
    const isResumed = this.codeSentBefore === this.personalData().email;
    this.codeSentBefore = '';
    return isResumed;
  }

  /** Whether the typed code is the one that was sent. */
  async verifyEmail(): Promise<boolean> {
    const { email, firstName, lastName } = this.personalData();
    const { emailVerified } = await this.client.verifyEmail({
      email,
      firstName,
      lastName,
      verificationCode: this.emailVerificationCode(),
      createFlow: true,
    });
    if (emailVerified) this.verifiedEmail.set(email);
    return emailVerified;
  }

  /** Whether the PIN was sent to the address. */
  async verifyPinEmail(email: string): Promise<boolean> {
    const pin = this.invitation()?.pinOrCode ?? '';
    const { matched } = await this.client.verifyPinEmail({ email, pin });
    if (matched) this.joinEmail.set(email);
    return matched;
  }

  /** Makes the person a member of the Sorla that they were invited to. */
  async createAccount(): Promise<AuthResult> {
    const { kind, pinOrCode, sorlaInfo } = this.invitation()!;
    const password = this.password();
    if (kind === 'pin') {
      return this.accountService.createAccountWithPin(this.joinEmail(), password, pinOrCode);
    }
    const { email, grade, phoneNumber, ...details } = this.personalData();
    const role = sorlaInfo.allowedRoleTypeInfo.find(one => one.roleType === details.roleType);
    const result = await this.accountService.createAccountWithInviteCode(email, pinOrCode, {
      ...details,
      password,
      ...(grade && role?.allowGradeInput && { grade }),
      ...(phoneNumber && { phoneNumber }),
    });
    this.analytics.sendUserJoinEvent({ success: result.success, type: 'join_code' });
    if (result.success) await this.applyImages('JoinFlow');
    return result;
  }

  /** Saves the chosen avatar and the logo of a new Sorla. The person has to be signed in. */
  async applyImages(flow: SignUpFlow): Promise<void> {
    const avatar = this.personAvatarFile() ?? this.personAvatarAssetId();
    const logo = flow === 'CreateSorlaFlow' ? this.sorlaLogoFile() : undefined;
    if (!avatar && !logo) return;
    const { SignUpImagesService } = await import('./sign-up-images-service.ts');
    await this.injector.get(SignUpImagesService).apply(flow, avatar, logo);
  }

  /**
   * Opens the application for the new member, and forgets their data so that the next person on
   * this device doesn't see it.
   */
  async enterSorla(): Promise<void> {
    try {
      await this.authService.afterSignIn();
    } catch (error) {
      // This happens, for example, when a part of the page could not be loaded.
      this.failures.report(error);
      location.assign('/');
    }
    this.clear();
  }

  /** For people whose account was created but who could not be signed in. */
  async leaveForSignIn(message: string): Promise<void> {
    await this.router.navigateByUrl('/landing');
    this.clear();
    this.snackBar.success(message);
  }

  private clear(): void {
    keptSignUp.clear();
    this.personalData.set(EMPTY_SIGN_UP.personalData);
    this.password.set('');
    this.personAvatarAssetId.set('');
    this.personAvatarFile.set(undefined);
    this.sorlaLogoFile.set(undefined);
    this.invitation.set(undefined);
    this.joinEmail.set('');
    this.sorlaData.set(EMPTY_SIGN_UP.sorlaData);
    this.codeSentTo.set('');
    this.emailVerificationCode.set('');
    this.verifiedEmail.set('');
  }
}
