/*
 * Turns the data gathered by the earlier steps into one streaming request, and then signs the
 * creator in with the token that comes back. `createSorla` sets the region, lets `create` send the
 * request and collect the answers, reports the creation, and ends with `signIn`. Errors split at
 * the first useful answer: before it they reject, after it they are reported and the result is
 * false.
 */
import { Service, inject } from '@angular/core';
import { LandingManager } from '#generated/services/landing_manager';
import { Identity } from '#platform/identity/identity.ts';
import { FailureService } from '#ui/failure/failure-service.ts';
import { grpcClient } from '#wire/client/grpc-client.ts';
import { AnalyticsService } from '#app/core/analytics/analytics-service.ts';
import { AppCountry } from '#app/core/config/app-country.ts';
import { AppCountryService } from '#app/core/config/app-country-service.ts';
import { AccountService } from '#app/session/auth/account-service.ts';
import { AuthService } from '#app/session/auth/auth-service.ts';
import { SsoService } from '#app/session/auth/sso-service.ts';
import { ActiveCampaignStageService } from './active-campaign-stage-service.ts';
import { Landing2Service } from '../landing2-service.ts';

/** The countries with a region of their own. One region serves all others. */
const COUNTRIES: Readonly<Record<string, AppCountry>> = { CA: AppCountry.CAN, US: AppCountry.USA };

/**
 * Creates the Sorla from the data in `Landing2Service`, with an account for its creator if they
 * need one.
 */
@Service()
export class CreateSorlaService {
  private readonly accountService = inject(AccountService);
  private readonly analytics = inject(AnalyticsService);
  private readonly authService = inject(AuthService);
  private readonly client = grpcClient(LandingManager);
  private readonly country = inject(AppCountryService);
  private readonly crm = inject(ActiveCampaignStageService);
  private readonly identity = inject(Identity);
  private readonly landing = inject(Landing2Service);
  private readonly sso = inject(SsoService);
  private readonly failures = inject(FailureService);

  /**
   * Resolves to whether the creator is signed in. Rejects only if no Sorla was created, so that
   * nobody tries again and gets two.
   */
  async createSorla(): Promise<boolean> {
    const { sorlaName, place } = this.landing.sorlaData();
    // This has to come before the request, which is meant for the region of the place. For
    // example, 'CA' gives CAN, while 'FR' or a missing place gives INTL.
    this.country.setAppCountry(COUNTRIES[place?.country ?? ''] ?? AppCountry.INTL);
    const { sorlaHash, customAuthToken } = await this.create(sorlaName, place?.placeId ?? '');
    // Reported before the sign-in, so that a creation counts even if the sign-in fails.
    this.crm.createdSorlaStage(sorlaHash, sorlaName, place?.placeId ?? '');
    this.analytics.sendSorlaCreatedEvent();
    // An empty token means that none arrived; the sign-in is then skipped.
    return !!customAuthToken && this.signIn(customAuthToken);
  }

  private async create(name: string, placeId: string) {
    const { firstName, lastName, email, phoneNumber: phone } = this.landing.personalData();
    // The credentials are awaited while the request is being put together, so if they fail,
    // nothing has been sent.
    const answers = this.client.createSorla({
      creator: { firstName, lastName, email, phone },
      sorlaDetails: { name, placeId },
      creatorUserCreds: await this.credentials(),
    });
    // Empty means "not received yet". Both variables live outside the `try` so that they survive a
    // stream that breaks off.
    let sorlaHash = '';
    let customAuthToken = '';
    try {
      await answers.forEach(({ progressResponses: answer }) => {
        if (answer.case === 'sorlaDetails') ({ sorlaHash } = answer.value);
        if (answer.case === 'creatorAuth') ({ customAuthToken } = answer.value);
      });
    } catch (error) {
      // With either answer in hand the Sorla counts as created, so the error is only reported. For
      // example, a stream that fails after 'sorlaDetails' still returns its hash, with an empty
      // token.
      if (!sorlaHash && !customAuthToken) throw error;
      this.failures.report(error);
    }
    return { sorlaHash, customAuthToken };
  }

  /**
   * A detached SSO identity takes precedence over the password. Its token is fetched only now,
   * when it is needed.
   */
  private async credentials() {
    const { detached } = this.sso;
    if (detached) {
      const detachedSsoIdToken = await detached.getIdToken();
      return { case: 'ssoCreds' as const, value: { detachedSsoIdToken } };
    }
    const password = this.landing.password();
    const emailVerificationCode = this.landing.emailVerificationCode();
    return { case: 'passwordCreds' as const, value: { password, emailVerificationCode } };
  }

  private async signIn(customAuthToken: string): Promise<boolean> {
    try {
      // The custom token has to be exchanged first, since `verifyIdToken` is about the session
      // that this starts.
      const { success } = await this.accountService.signInNewMember(async () => {
        await this.identity.signInWithCustomToken(customAuthToken);
        return this.authService.verifyIdToken();
      });
      if (success) await this.landing.applyImages('CreateSorlaFlow');
      return success;
    } catch (error) {
      this.failures.report(error);
      // Rejecting here would tell the caller that no Sorla was created.
      return false;
    }
  }
}
