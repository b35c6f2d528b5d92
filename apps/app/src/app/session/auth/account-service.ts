import { Service, inject } from '@angular/core';
import type { MessageInitShape } from '@bufbuild/protobuf';
import { StatusCode } from '#generated/common';
import type { PinResponse } from '#generated/login';
import { LoginManager } from '#generated/services/login_manager';
import { Identity } from '#platform/identity/identity.ts';
import { FailureService } from '#ui/failure/failure-service.ts';
import { grpcClient } from '#wire/client/grpc-client.ts';
import { RegionsService } from '#app/core/regions/regions-service.ts';
import { type AuthResult, NOT_SIGNED_IN, failure } from './auth-result.ts';
import { AuthService } from './auth-service.ts';
import { CredentialsService } from './credentials-service.ts';
import { SessionMessages } from '#app/session/session-messages.ts';
import { SsoService } from './sso-service.ts';

type AccountRequest = MessageInitShape<typeof LoginManager.method.createAccount.input>;

/** What people enter about themselves when they join with a Sorla's code. */
export interface AccountDetails {
  readonly firstName: string;
  readonly lastName: string;
  readonly password: string;
  readonly grade?: string;
  readonly phoneNumber?: string;
  readonly roleType?: string;
}

/** Creates accounts, and sets new passwords for people who have forgotten theirs. */
@Service()
export class AccountService {
  private readonly authService = inject(AuthService);
  private readonly credentials = inject(CredentialsService);
  private readonly identity = inject(Identity);
  private readonly loginManager = grpcClient(LoginManager);
  private readonly regions = inject(RegionsService);
  private readonly sso = inject(SsoService);
  private readonly failures = inject(FailureService);

  createAccountWithInviteCode(
    email: string,
    code: string,
    details: AccountDetails,
  ): Promise<AuthResult> {
    return this.createAccount({
      email,
      choice: { case: 'sorlaInviteCode', value: code },
      ...details,
    });
  }

  createAccountWithPin(email: string, password: string, pin: string): Promise<AuthResult> {
    return this.createAccount({ email, password, choice: { case: 'pin', value: pin } });
  }

  createAccountWithResetToken(email: string, password: string, token: string): Promise<AuthResult> {
    return this.createAccount({ email, password, choice: { case: 'resetToken', value: token } });
  }

  /** Finds the person who was invited with a PIN, by the link in their mail or by their address. */
  checkPin(pin: string, email: string, resetToken?: string): Promise<PinResponse> {
    const choice = resetToken
      ? ({ case: 'resetToken', value: resetToken } as const)
      : ({ case: 'email', value: email } as const);
    return this.regions.moveToRegion(LoginManager.method.pin, { pin, choice }, one => one.valid);
  }

  /** Resolves to whether a school has added this person, who has yet to join with a PIN. */
  async needsPin(email: string): Promise<boolean> {
    const { response } = await this.regions.invokeOnAllRegions(
      LoginManager.method.email,
      { email },
      one => one.needsPin,
    );
    return response.needsPin;
  }

  /** Resolves to whether a mail with a link was sent. */
  async forgotPassword(email: string): Promise<boolean> {
    const send = async () => (await this.loginManager.forgotPassword({ email })).status;
    if ((await send()) === StatusCode.OK) return true;
    return (await this.regions.moveToRegionOf(email)) && (await send()) === StatusCode.OK;
  }

  /** Whether the link in the mail is still valid for setting a new password. */
  async resetPassword(resetToken: string): Promise<boolean> {
    const { status } = await this.regions.moveToRegion(
      LoginManager.method.resetPassword,
      { resetToken },
      response => response.status === StatusCode.OK,
    );
    return status === StatusCode.OK;
  }

  /**
   * Signs in the owner of a new account. People who came from another service will go on signing in
   * there.
   */
  async signInNewMember(signIn: () => Promise<AuthResult>): Promise<AuthResult> {
    const { detached } = this.sso;
    await detached?.discard();
    const result = await signIn();
    if (!result.success || !detached) return result;
    try {
      await detached.link();
      await this.identity.getIdToken(true);
    } catch (error) {
      // The account exists all the same. The service will be linked at the next sign-in.
      this.failures.report(error);
    }
    return result;
  }

  private async createAccount(request: AccountRequest): Promise<AuthResult> {
    const response = await this.loginManager.createAccount({
      ...request,
      detachedSsoIdToken: (await this.sso.detached?.getIdToken()) ?? '',
    });
    const takeUp = () => this.authService.handleAuthResponse(response);
    // The person may try again with the same identity after a refusal.
    if (response.status !== StatusCode.OK) return takeUp();
    const result = await this.signInNewMember(takeUp).catch((error: unknown) => {
      // The PIN or link has been used up, so another attempt would be refused.
      this.failures.report(error);
      return failure({ message: SessionMessages.NOT_SIGNED_IN, hash: NOT_SIGNED_IN });
    });
    const { email = '', password = '' } = request;
    if (result.success && email && password)
      void this.credentials.offerToRemember({ email, password });
    return result;
  }
}
