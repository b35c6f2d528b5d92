import { Service, inject } from '@angular/core';
import { Store } from '@ngrx/store';
import { firstValueFrom } from 'rxjs';
import { SorlaRoleType } from '#domain/role/sorla-role-type.ts';
import { SsoErrorCode } from '#domain/sso/sso-error-code.ts';
import { StatusCode } from '#generated/common';
import { Identity } from '#platform/identity/identity.ts';
import type { SsoIdentity, SsoProvider } from '#platform/identity/sso-sign-in.ts';
import { FailureService } from '#ui/failure/failure-service.ts';
import { AppConfigService } from '#app/core/config/app-config-service.ts';
import { LinkOpenerService } from '#app/core/link-opener/link-opener-service.ts';
import { RegionsService } from '#app/core/regions/regions-service.ts';
import { AuthActions } from '#app/session/auth-store.ts';
import { AuthInfoService } from '#app/session/auth-info-service.ts';
import { type AuthResult, failure } from './auth-result.ts';
import { AuthService } from './auth-service.ts';
import { createSsoState } from './sso-state.ts';

/**
 * Signs people in through other services. Google and Microsoft work through the identity service;
 * Clever returns to `SsoReturnComponent`.
 */
@Service()
export class SsoService {
  private readonly authInfo = inject(AuthInfoService);
  private readonly authService = inject(AuthService);
  private readonly config = inject(AppConfigService);
  private readonly identity = inject(Identity);
  private readonly linkOpener = inject(LinkOpenerService);
  private readonly regions = inject(RegionsService);
  private readonly store = inject(Store);
  private readonly failures = inject(FailureService);

  private stranger: SsoIdentity | undefined;

  /**
   * Somebody who came from another service and has no account yet. An account that they create now
   * is linked to the service.
   */
  get detached(): SsoIdentity | undefined {
    return this.authInfo.ssoProviderInfo()?.detached ? this.stranger : undefined;
  }

  /**
   * Forgets a person who came from another service, so that their new account gets a password
   * instead.
   */
  forgetDetached(): void {
    this.store.dispatch(AuthActions.ssoDetached({ ssoProviderInfo: undefined }));
  }

  /**
   * Resolves to whether the user has returned with a result, which only happens in the phone shell. Also
   * resolves to false if they would rather keep what is not saved yet, or if the device is a kiosk.
   */
  async signInWithIdentityProvider(provider: SsoProvider): Promise<boolean> {
    // Waits for a session that is restored late. Otherwise the service would be linked to the person before.
    const claims = await firstValueFrom(this.identity.claims$);
    // The sign-in page returns to the kiosk by itself.
    if (claims?.role === SorlaRoleType.KIOSK) return false;
    if (claims && !(await this.authService.signOutOnceSaved())) return false;
    return (await this.identity.sso()).start(provider);
  }

  signInWithClever(): void {
    const { clientId, devDistrictId, devMode, host, redirectUri } = this.config.getValue('clever');
    const district = devMode && devDistrictId ? `&district_id=${devDistrictId}` : '';
    const url =
      `${host}/oauth/authorize?response_type=code&redirect_uri=${redirectUri}&client_id=${clientId}` +
      `&state=${createSsoState()}${district}`;
    this.linkOpener.open(new URL(url, location.origin).href, '_self');
  }

  /**
   * Signs in the person who has returned from Google or Microsoft. Resolves to false if they gave
   * up.
   */
  async takeIdentityResult(): Promise<boolean> {
    const sso = await (await this.identity.sso()).takeResult();
    if (!sso) return false;
    const { info: ssoProviderInfo } = sso;
    const response = await this.regions.validateInRegions({
      identityToken: await sso.getIdToken(),
    });
    if (response.status !== StatusCode.OK || !response.customAuthToken) {
      this.stranger = sso;
      this.store.dispatch(AuthActions.ssoDetached({ ssoProviderInfo }));
      return true;
    }
    // The account exists, but isn't linked to the service yet.
    const isNew = response.newAuthProvider;
    if (isNew) await sso.discard();
    await this.authService.handleAuthResponse(response);
    // The person stays signed in if linking fails. The next sign-in tries again.
    if (isNew) await sso.link().catch(this.failures.report);
    this.store.dispatch(AuthActions.ssoLinked({ ssoProviderInfo }));
    return true;
  }

  async loginWithCustomOauth(provider: string, token: string): Promise<AuthResult> {
    if (provider !== 'clever') return failure();
    const response = await this.regions.validateInRegions({
      customOauthProvider: provider,
      customOauthToken: token,
    });
    if (response.customAuthToken) return this.authService.handleAuthResponse(response);
    return failure({ hash: SsoErrorCode.SORLA_USER_NOT_FOUND });
  }
}
