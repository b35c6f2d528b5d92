import { Service, inject } from '@angular/core';
import { type PlainMessage, plainMessage } from '#domain/type/plain-message.ts';
import type { VerifyPinOrCodeResponse_CodeDetails } from '#generated/landing';
import { LandingManager } from '#generated/services/landing_manager';
import { KeyValueStore } from '#platform/storage/key-value-store.ts';
import { FailureService } from '#ui/failure/failure-service.ts';
import { AppCountryService } from '#app/core/config/app-country-service.ts';
import { RegionsService } from '#app/core/regions/regions-service.ts';
import { AuthService } from '#app/session/auth/auth-service.ts';
import { AuthInfoService } from '#app/session/auth-info-service.ts';
import { JoinCodeService } from './join-code-service.ts';
import { Landing2Service } from '../landing2-service.ts';

/** What people see of a Sorla before they join. */
export type ExistingSorlaInfo = PlainMessage<VerifyPinOrCodeResponse_CodeDetails>;

/** A PIN is for one person; a code is for everybody who knows it. */
export interface Invitation {
  readonly kind: 'pin' | 'code';
  readonly pinOrCode: string;
  readonly sorlaInfo: ExistingSorlaInfo;
}

const KEY = 'Landing';
const LIFETIME = 60 * 60 * 1000;

interface KeptInvitation {
  readonly invitation: Invitation;
  /** In milliseconds since the epoch. */
  readonly expires: number;
}

/** The tab's own invitation. Another tab may have stored a different one on the device since. */
const inTab = {
  read: () => JSON.parse(sessionStorage.getItem(KEY) ?? 'null') as KeptInvitation | null,
  write: (kept: KeptInvitation) => sessionStorage.setItem(KEY, JSON.stringify(kept)),
  clear: () => sessionStorage.removeItem(KEY),
};

/**
 * Checks a PIN or code and keeps the invitation for a while, since signing up may lead through
 * other pages.
 */
@Service()
export class InvitationService {
  private readonly authInfo = inject(AuthInfoService);
  private readonly authService = inject(AuthService);
  private readonly country = inject(AppCountryService);
  private readonly joinCodes = inject(JoinCodeService);
  private readonly landing = inject(Landing2Service);
  private readonly regions = inject(RegionsService);
  private readonly store = inject(KeyValueStore);
  private readonly failures = inject(FailureService);

  /**
   * Signs out the current user if the PIN or code is valid, since it creates a new member. Resolves to "stays" if
   * they would rather keep what is not saved yet in another tab.
   */
  async verifyPinOrCode(text: string): Promise<Invitation | 'stays' | undefined> {
    const pinOrCode = text.trim().toUpperCase();
    const { response, host } = await this.regions.invokeOnAllRegions(
      LandingManager.method.verifyPinOrCode,
      { pinOrCode },
      ({ details }) => !!details.case,
      await this.joinCodes.getApiUrls(pinOrCode),
    );
    const { case: kind, value } = response.details;
    if (!kind) return undefined;
    if (this.authInfo.authInfo() && !(await this.authService.signOutOnceSaved())) return 'stays';
    this.country.setAppCountryFromApiUrl(host);

    const invitation: Invitation = { kind, pinOrCode, sorlaInfo: plainMessage(value) };
    this.landing.accept(invitation);
    this.landing.joinEmail.set('');
    await this.keep({ invitation, expires: Date.now() + LIFETIME });
    return invitation;
  }

  /** Restores the invitation after a visit to another page. Undefined if there is none any more. */
  async restore(): Promise<Invitation | undefined> {
    const held = this.landing.invitation();
    if (held) return held;
    const onDevice = () =>
      this.store.get(KEY).catch(() => undefined) as Promise<KeptInvitation | undefined>;
    const kept = inTab.read() ?? (await onDevice());
    if (!kept) return undefined;
    if (kept.expires < Date.now()) {
      // A later one belongs to another tab.
      if ((await onDevice())?.expires === kept.expires) await this.forget();
      return undefined;
    }
    this.landing.accept(kept.invitation);
    return kept.invitation;
  }

  async forget(): Promise<void> {
    this.landing.invitation.set(undefined);
    await this.keep(undefined);
  }

  private async keep(kept: KeptInvitation | undefined): Promise<void> {
    try {
      if (kept) inTab.write(kept);
      else inTab.clear();
      await (kept ? this.store.set(KEY, kept) : this.store.delete(KEY));
    } catch (error) {
      this.failures.report(error);
    }
  }
}
