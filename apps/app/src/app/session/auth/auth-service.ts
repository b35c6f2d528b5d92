import { Injector, Service, inject } from '@angular/core';
import { Router } from '@angular/router';
import { Store } from '@ngrx/store';
import { fromDate } from '#domain/date/proto-date-converters.ts';
import { fromPersonMinimalProto } from '#domain/person/person-minimal.ts';
import { Permission } from '#domain/role/permission.ts';
import { SorlaRoleType } from '#domain/role/sorla-role-type.ts';
import { sorlaMinimalProtoToSorlaMinimal } from '#domain/sorla/sorla-minimal.ts';
import { StatusCode } from '#generated/common';
import type {
  CreateAccountResponse,
  LoginResponse,
  LoginValidationResponse,
} from '#generated/login';
import { LoginManager } from '#generated/services/login_manager';
import { AppRuntimeService } from '#platform/device/app-runtime-service.ts';
import { Identity } from '#platform/identity/identity.ts';
import { reloadApp } from '#platform/page/reload-app.ts';
import { SystemAlertSnackBarService } from '#ui/alert/system-alert-snack-bar-service.ts';
import { forgetTyping } from '#ui/focus/catch-typing.ts';
import { FailureService } from '#ui/failure/failure-service.ts';
import { OverlayOutlet } from '#ui/outlet/overlay-outlet.ts';
import { grpcClient } from '#wire/client/grpc-client.ts';
import { AnalyticsService } from '#app/core/analytics/analytics-service.ts';
import { AppAnalyticsService } from '#app/core/analytics/app-analytics-service.ts';
import { RootService } from '#app/core/loading/root-service.ts';
import { RegionsService } from '#app/core/regions/regions-service.ts';
import { UserStorage } from '#app/core/storage/user-storage.ts';
import { AppActions } from '#app/session/app-actions.ts';
import { AuthActions } from '#app/session/auth-store.ts';
import { AuthInfoService } from '#app/session/auth-info-service.ts';
import { deleteIdCopy } from '#app/session/id-photo/id-copy.ts';
import { PermissionsService } from '#app/session/permissions-service.ts';
import { SORLA_CHOICE } from '#app/session/sorla-choice.ts';
import { SessionMessages } from '#app/session/session-messages.ts';
import { SorlaFacade } from '#app/session/sorla-facade.ts';
import { waitForSignIns, whileSigningIn } from '#app/core/tabs/sign-in-lock.ts';
import { OutgoingCalls } from '#app/core/tabs/outgoing-calls.ts';
import { TabSession } from '#app/core/tabs/tab-session.ts';
import { type AuthResult, failure } from './auth-result.ts';
import { CredentialsService } from './credentials-service.ts';
import { SignInHistory } from './sign-in-history.ts';
import type { SignOutQuestions } from './sign-out-questions.ts';

/** How long a sign-out waits for the backend, in milliseconds. */
const LONGEST_GOODBYE = 3000;
/** Signs people in and out. The first page does without it, so load it only where it is needed. */
@Service()
export class AuthService {
  private readonly analytics = inject(AnalyticsService);
  private readonly appAnalytics = inject(AppAnalyticsService);
  private readonly authInfo = inject(AuthInfoService);
  private readonly calls = inject(OutgoingCalls);
  private readonly chooseSorla = inject(SORLA_CHOICE);
  private readonly credentials = inject(CredentialsService);
  private readonly history = inject(SignInHistory);
  private readonly identity = inject(Identity);
  private readonly injector = inject(Injector);
  private readonly loginManager = grpcClient(LoginManager);
  private readonly permissions = inject(PermissionsService);
  private readonly regions = inject(RegionsService);
  private readonly rootService = inject(RootService);
  private readonly router = inject(Router);
  private readonly runtime = inject(AppRuntimeService);
  private readonly snackBar = inject(SystemAlertSnackBarService);
  private readonly sorlaFacade = inject(SorlaFacade);
  private readonly store = inject(Store);
  private readonly storage = inject(UserStorage);
  private readonly tab = inject(TabSession);
  private readonly failures = inject(FailureService);

  /** Whether somebody has signed in while another person was signed in. */
  private isReplacement = false;

  async login(email: string, password: string): Promise<AuthResult> {
    const result = await this.signIn(email, () => this.loginManager.login({ email, password }));
    const isUnknown = !result.success && result.reason === SessionMessages.UNKNOWN_ERROR;
    const error = result.success ? undefined : isUnknown ? 'unknown' : result.reason;
    this.analytics.logEvent('Login', { type: 'manual', success: error ? 0 : 1, error });
    if (result.success) void this.credentials.offerToRemember({ email, password });
    return result;
  }

  /** Turns the device into a kiosk, on behalf of the staff member with that address. */
  loginToKiosk(email: string, pin: string): Promise<AuthResult> {
    return this.signIn(email, () => this.loginManager.kioskLogin({ email, pin }));
  }

  /** Somebody who belongs to several Sorlas chooses one before they see a page. */
  async afterSignIn(): Promise<void> {
    const hasChoice =
      this.sorlaFacade.allSorlas().length > 1 &&
      !this.permissions.hasPermission(Permission.SUPERADMIN) &&
      !this.permissions.hasRoleType(SorlaRoleType.KIOSK);
    if (hasChoice) await this.chooseSorla();
    // The application still knows things about the person who was signed in before.
    if (this.isReplacement) await this.tab.restart();
    else await this.goOn();
  }

  /**
   * Opens the page that the person wanted before they signed in, or the start page. Back doesn't
   * return to any page of the sign-in.
   */
  async goOn(): Promise<void> {
    const { preAuthUrl, preAuthPerson, authPersonHash } = this.authInfo;
    const isMeant = !preAuthPerson() || preAuthPerson() === authPersonHash();
    const wanted = isMeant ? preAuthUrl() : '';
    this.store.dispatch(AuthActions.setPreAuthRoute({ preAuthUrl: '' }));
    const page = this.router.parseUrl(wanted);
    for (const outlet of Object.values(OverlayOutlet))
      Reflect.deleteProperty(page.root.children, outlet);
    await this.router.navigateByUrl(page, { replaceUrl: true });
    this.history.skip();
    // An overlay gets an entry of its own, so that Back closes it and doesn't leave the application.
    if (wanted && this.router.serializeUrl(page) !== wanted)
      await this.router.navigateByUrl(wanted);
  }

  async verifyIdToken(): Promise<AuthResult> {
    const response = await this.validate();
    return response ? this.handleAuthResponse(response) : failure();
  }

  /**
   * Asks who is signed in, and where. Resolves to undefined if the person has signed out meanwhile, even if somebody
   * else has signed in since.
   */
  async validate(): Promise<LoginValidationResponse | undefined> {
    const isCurrent = this.tab.beginQuestion();
    const response = await this.loginManager.validate({
      identityToken: await this.identity.getIdToken(),
    });
    const person = response.personViewMinimal?.personHash;
    const isReplaced = !!person && person !== this.authInfo.authPersonHash();
    // Otherwise a late answer would sign in the person before again.
    if (!this.identity.lastIdToken || isReplaced) return undefined;
    // The answer may name the Sorla that was open before. No tab may return to that one.
    if (this.calls.areHeldBack() || !isCurrent(response.sorlaInfo?.sorlaHash))
      throw new Error('The Sorla changed while the session was verified');
    if (!this.authInfo.authInfo()?.perms) {
      this.analytics.logEvent('Auth', { error: 'Missing permissions in token claims!' });
    }
    return response;
  }

  /** Signs out even if a step fails, and forgets what the application knows about the person. */
  async logout({ page = '/landing', snackMessage = '', forceReload = true } = {}): Promise<void> {
    await this.rootService.addLoadingPromise(this.signOut());
    await this.router.navigateByUrl(page);
    if (snackMessage) this.snackBar.default(snackMessage);
    // Offline, reloading would leave an empty page.
    if (!forceReload || !navigator.onLine) return;
    (await this.tab.findUnsavedChanges())?.release();
    reloadApp(this.runtime.isNativeApp());
  }

  /** Resolves to whether the person has signed out. */
  async logoutDialog(): Promise<boolean> {
    return (await this.ask(questions => questions.confirm())) && this.logoutOnceSaved();
  }

  /** Resolves to false if the person would rather keep what is not saved yet. */
  async logoutOnceSaved(page?: string): Promise<boolean> {
    if (!(await this.ask(questions => questions.mayLoseWork()))) return false;
    await this.logout({ page });
    return true;
  }

  /** Like `logoutOnceSaved`, but stays on the page, where somebody else signs in or up. */
  async signOutOnceSaved(): Promise<boolean> {
    if (!(await this.ask(questions => questions.mayLoseWork()))) return false;
    await this.signOut();
    return true;
  }

  private async ask(question: (questions: SignOutQuestions) => Promise<boolean>): Promise<boolean> {
    try {
      const { SignOutQuestions } = await import('./sign-out-questions.ts');
      return await question(this.injector.get(SignOutQuestions));
    } catch {
      // Offline, a question may not load. That must not keep anybody from signing out.
      return true;
    }
  }

  /** Applies the backend's answer about the person and their Sorlas. */
  async handleAuthResponse(
    response: LoginResponse | LoginValidationResponse | CreateAccountResponse,
  ): Promise<AuthResult> {
    const { accountCreated, customAuthToken, personViewMinimal, sorlaInfo, userSorlas } = response;
    if (response.status !== StatusCode.OK) {
      const { message, hash } = ('reason' in response ? response.reason : undefined) ?? {};
      if (message) this.analytics.logEvent('Auth', { error: message });
      return failure({ message, hash });
    }
    if (customAuthToken && !(await this.takeUp(customAuthToken, personViewMinimal?.personHash)))
      return failure();

    this.sorlaFacade.setOwnSorlas(userSorlas.map(sorlaMinimalProtoToSorlaMinimal));
    const sorla = sorlaInfo && sorlaMinimalProtoToSorlaMinimal(sorlaInfo);
    if (sorla) {
      await this.sorlaFacade.setSorlaSettings(sorla);
    } else {
      this.analytics.logEvent('Auth', { error: 'No sorla info in auth response' });
    }
    const { dmPersonalPreference, disabledDm, email, ftueScreens, logins, showRateApp } = response;
    this.store.dispatch(
      AuthActions.authSuccess({
        authResponse: { dmPersonalPreference, dmDisabled: disabledDm, ftueScreens, showRateApp },
      }),
    );
    if (personViewMinimal) {
      const dateCreated = accountCreated && fromDate(accountCreated);
      const person = fromPersonMinimalProto(personViewMinimal);
      const authPerson = { ...person, email, loginCount: logins, dateCreated };
      this.store.dispatch(AuthActions.updatedAuthPerson({ authPerson }));
      if (sorla) this.appAnalytics.identifyUser(authPerson, sorla).catch(this.failures.report);
    }
    return {
      success: true,
      personName: personViewMinimal?.displayName ?? '',
      sorlaName: sorla?.name ?? '',
      sorlaLogo: sorla?.logo ?? '',
    };
  }

  /** Resolves to false if the person has signed out meanwhile, here or in another tab. */
  private takeUp(customAuthToken: string, personHash: string | undefined): Promise<boolean> {
    // Not later: the person may sign out in another tab while this one waits for its turn.
    const before = this.tab.activePerson();
    const replaced = this.authInfo.authPersonHash();
    this.isReplacement ||= !!replaced && replaced !== personHash;
    return whileSigningIn(async () => {
      await this.identity.signInWithCustomToken(customAuthToken);
      const isStillWanted = [before, personHash].includes(this.tab.activePerson());
      // The session is stored again, and would be open to whoever uses the device next.
      if (!isStillWanted) await this.identity.signOut();
      // Not later: a sign-out in another tab no longer waits then, and this would undo its announcement.
      else if (personHash) this.tab.announce('person', personHash);
      return isStillWanted;
    });
  }

  /** If the present region refuses the person and another one knows them, that one is asked. */
  private async signIn(email: string, call: () => Promise<LoginResponse>): Promise<AuthResult> {
    const response = await call();
    const isRefused = response.status !== StatusCode.OK;
    const canTryAgain = isRefused && (await this.regions.moveToRegionOf(email));
    return this.handleAuthResponse(canTryAgain ? await call() : response);
  }

  /**
   * Signs out without leaving the page. Other people may use the same browser, so the copy of the
   * ID is deleted there.
   */
  async signOut(): Promise<void> {
    const identityToken = this.identity.lastIdToken;
    // The sign-in page does without this code.
    const push = import('#platform/push/firebase-messaging.ts').then(({ FirebaseMessaging }) =>
      this.injector.get(FirebaseMessaging),
    );
    const sayGoodbye = async () => {
      const deviceId = await push.then(device => device.getDeviceId()).catch(() => '');
      await this.loginManager.logout({ identityToken, deviceId });
    };
    const goodbyes = [
      sayGoodbye(),
      push.then(device => device.deleteCurrentToken()),
      this.sorlaFacade.clearCachedSorlaSettings(),
      ...(this.runtime.isBrowserApp()
        ? [deleteIdCopy(this.storage, this.authInfo.authPersonHash())]
        : []),
    ].map(goodbye => goodbye.catch(this.failures.report));
    this.store.dispatch(AppActions.logout());
    forgetTyping();
    const limit = new Promise(resolve => setTimeout(resolve, LONGEST_GOODBYE));
    await Promise.race([Promise.all(goodbyes), limit]);
    await waitForSignIns();
    // Otherwise other tabs would go on waiting for the person to sign in again.
    if (this.tab.isSigningInElsewhere()) this.tab.announce('person', '');
    await this.identity.signOut().catch(this.failures.report);
  }
}
