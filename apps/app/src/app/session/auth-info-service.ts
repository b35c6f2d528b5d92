import { Service, computed, inject } from '@angular/core';
import { Store } from '@ngrx/store';
import { authFeature } from './auth-store.ts';

/** Who is signed in. `AuthService` changes it. */
@Service()
export class AuthInfoService {
  private readonly store = inject(Store);
  private readonly authResponse = this.store.selectSignal(authFeature.selectAuthResponse);

  /** The content of the ID token. Undefined while nobody is signed in. */
  readonly authInfo = this.store.selectSignal(authFeature.selectAuthTokenPayload);
  readonly authPerson = this.store.selectSignal(authFeature.selectAuthPerson);
  readonly authPersonHash = computed(() => this.authInfo()?.person.personHash ?? '');
  readonly preAuthUrl = this.store.selectSignal(authFeature.selectPreAuthUrl);
  readonly preAuthPerson = this.store.selectSignal(authFeature.selectPreAuthPerson);
  /** Whether the backend has answered. Until then, the members below are false or undefined. */
  readonly hasAuthResponse = computed(() => !!this.authResponse());
  readonly dmPersonalPreference = computed(() => !!this.authResponse()?.dmPersonalPreference);
  readonly dmDisabled = computed(() => !!this.authResponse()?.dmDisabled);
  /** The first-use screens that the person has seen. */
  readonly ftueScreens = computed(() => this.authResponse()?.ftueScreens);
  readonly showRateApp = computed(() => !!this.authResponse()?.showRateApp);

  private readonly detachedSsoProviderInfo = this.store.selectSignal(
    authFeature.selectDetachedSsoProviderInfo,
  );
  private readonly linkedSsoProviderInfo = this.store.selectSignal(
    authFeature.selectLinkedSsoProviderInfo,
  );
  /**
   * The person as described by another service. `detached` is true while they have no account here.
   */
  readonly ssoProviderInfo = computed(() => {
    const detached = this.detachedSsoProviderInfo();
    const ssoProviderInfo = detached ?? this.linkedSsoProviderInfo();
    return ssoProviderInfo && { ssoProviderInfo, detached: !!detached };
  });
}
