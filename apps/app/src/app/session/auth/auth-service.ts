import { Injector, Service, inject } from '@angular/core';
import { Router } from '@angular/router';
import { Store } from '@ngrx/store';
import { firstValueFrom, fromEvent, merge } from 'rxjs';
import { fromDate } from '#domain/date/proto-date-converters.ts';
import { fromPersonMinimalProto } from '#domain/person/person-minimal.ts';
import { Permission } from '#domain/role/permission.ts';
import { SorlaRoleType } from '#domain/role/sorla-role-type.ts';
import { type SorlaMinimal, sorlaMinimalProtoToSorlaMinimal } from '#domain/sorla/sorla-minimal.ts';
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
import { SystemAlertModalService } from '#ui/alert-modal/system-alert-modal-service.ts';
import { FailureService } from '#ui/failure/failure-service.ts';
import { UnsavedChanges } from '#ui/leave/unsaved-changes.ts';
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
import { retryWithBackoff } from '#app/core/call/retry-with-backoff.ts';
import { PermissionsService } from '#app/session/permissions-service.ts';
import { SORLA_CHOICE } from '#app/session/sorla-choice.ts';
import { SessionMessages } from '#app/session/session-messages.ts';
import { SorlaFacade } from '#app/session/sorla-facade.ts';
import { waitForSignIns, whileSigningIn } from '#app/core/tabs/sign-in-lock.ts';
import { TabSession } from '#app/core/tabs/tab-session.ts';
import { type AuthResult, failure } from './auth-result.ts';
import { CredentialsService } from './credentials-service.ts';
import { SignInHistory } from './sign-in-history.ts';

/** How long a sign-out waits for the backend, in milliseconds. */
const LONGEST_GOODBYE = 3000;
/** Together these cover a minute without a connection. The delay, in milliseconds, doubles each time. */
const VERIFICATION_RETRIES = 6;
const VERIFICATION_DELAY = 1000;

/** Signs people in and out. The first page does without it, so load it only where it is needed. */
@Service()
export class AuthService {
  private readonly analytics = inject(AnalyticsService);
  private readonly appAnalytics = inject(AppAnalyticsService);
  private readonly authInfo = inject(AuthInfoService);
  private readonly chooseSorla = inject(SORLA_CHOICE);
  private readonly credentials = inject(CredentialsService);
  private readonly history = inject(SignInHistory);
  private readonly identity = inject(Identity);
  private readonly injector = inject(Injector);
  private readonly loginManager = grpcClient(LoginManager);
  private readonly modal = inject(SystemAlertModalService);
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
  private readonly unsavedChanges = inject(UnsavedChanges);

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
    await this.router.navigateByUrl(wanted || '/', { replaceUrl: true });
    this.history.skip();
  }

  async verifyIdToken(): Promise<AuthResult> {
    const response = await this.validate();
    return response ? this.handleAuthResponse(response) : failure();
  }

  /** Resolves to undefined if the person has signed out meanwhile. */
  private async validate(): Promise<LoginValidationResponse | undefined> {
    const sorla = this.tab.shownSorla();
    const response = await this.loginManager.validate({
      identityToken: await this.identity.getIdToken(),
    });
    if (!this.identity.lastIdToken) return undefined;
    // The answer may name the Sorla that was open before. No tab may return to that one.
    if (this.tab.isOutdated() || sorla === undefined || sorla !== this.tab.shownSorla())
      throw new Error('The Sorla changed while the session was verified');
    if (!this.authInfo.authInfo()?.perms) {
      this.analytics.logEvent('Auth', { error: 'Missing permissions in token claims!' });
    }
    return response;
  }

  /**
   * Verifies the session that a page load has restored. The token alone contains neither the person's full name nor
   * their ID number, so after a failure this resolves, but goes on trying.
   */
  async verifyRestoredSession(): Promise<void> {
    const verify = async () => {
      // Stops once the person has signed out.
      const response = this.identity.lastIdToken ? await this.validate() : undefined;
      if (!response) return;
      const sorla = response.sorlaInfo && sorlaMinimalProtoToSorlaMinimal(response.sorlaInfo);
      if (sorla && this.wouldReplaceWork(sorla)) {
        this.tab.holdCalls(true);
        void this.loadOpenSorlaService()
          .then(service => service.askToGoOnIn(sorla.name))
          .catch(this.failures.report);
        throw new Error('The page has unsaved changes in another Sorla than the open one');
      }
      const before = this.sorlaFacade.sorlaInfo()?.hash;
      await this.handleAuthResponse(response);
      const after = this.sorlaFacade.sorlaInfo()?.hash;
      // Not awaited, since changes wait for this check, and the page may wait for a change.
      if (before && after && before !== after)
        void this.loadOpenSorlaService()
          .then(service => service.openPageAgain())
          .catch(this.failures.report);
    };
    const tryAgain = () => {
      retryWithBackoff(verify, VERIFICATION_RETRIES, VERIFICATION_DELAY).catch((error: unknown) => {
        this.failures.report(error);
        // The backend may have returned to the Sorla on this page.
        void firstValueFrom(merge(fromEvent(window, 'online'), fromEvent(window, 'focus'))).then(
          tryAgain,
        );
      });
    };
    await verify().catch((error: unknown) => {
      this.failures.report(error);
      tryAgain();
    });
  }

  /** Whether something on the page would be saved in another Sorla than the user sees. */
  private wouldReplaceWork({ hash }: SorlaMinimal): boolean {
    const shown = this.sorlaFacade.sorlaInfo()?.hash;
    return !!shown && shown !== hash && this.unsavedChanges.wouldLoseAny();
  }

  /** The sign-in page does without it. */
  private async loadOpenSorlaService() {
    const { OpenSorlaService } = await import('#app/session/open-sorla-service.ts');
    return this.injector.get(OpenSorlaService);
  }

  /** Signs out even if a step fails, and forgets what the application knows about the person. */
  async logout({ page = '/landing', snackMessage = '', forceReload = true } = {}): Promise<void> {
    await this.rootService.addLoadingPromise(this.signOut());
    await this.router.navigateByUrl(page);
    if (snackMessage) this.snackBar.default(snackMessage);
    // Offline, reloading would leave an empty page.
    if (!forceReload || !navigator.onLine) return;
    this.unsavedChanges.release();
    reloadApp(this.runtime.isNativeApp());
  }

  /** Resolves to whether the person has signed out. */
  async logoutDialog(): Promise<boolean> {
    return (await this.confirmLogout()) && this.logoutOnceSaved();
  }

  /** Resolves to false if the person would rather keep what is not saved yet. */
  async logoutOnceSaved(page?: string): Promise<boolean> {
    const mayBeLeft = import('./unsaved-work.ts').then(({ UnsavedWork }) =>
      this.injector.get(UnsavedWork).mayBeLeft(),
    );
    // Offline, the question may not load, as in `confirmLogout`.
    if (!(await mayBeLeft.catch(() => true))) return false;
    await this.logout({ page });
    return true;
  }

  private async confirmLogout(): Promise<boolean> {
    try {
      return await this.modal.confirm({
        heading: SessionMessages.LOGOUT,
        confirmActionBtn: SessionMessages.LOGOUT_BTN,
        closeBtn: SessionMessages.CANCEL,
      });
    } catch {
      // Offline, the question can't be loaded. That must not keep anybody from signing out.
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
      if (sorla) void this.appAnalytics.identifyUser(authPerson, sorla);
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
    const limit = new Promise(resolve => setTimeout(resolve, LONGEST_GOODBYE));
    await Promise.race([Promise.all(goodbyes), limit]);
    await waitForSignIns();
    // Otherwise other tabs would go on waiting for the person to sign in again.
    if (this.tab.isSigningInElsewhere()) this.tab.announce('person', '');
    await this.identity.signOut().catch(this.failures.report);
  }
}
