/** Other services that can vouch for a person, by way of the identity service. */
export type SsoProvider = 'google' | 'microsoft';

/** What another service tells of a person. A text is empty where it tells nothing. */
export interface SsoProviderInfo {
  readonly email: string;
  readonly firstName: string;
  readonly lastName: string;
  readonly emailVerified: boolean;
}

/** Somebody for whom another service vouches, with or without an account here. */
export interface SsoIdentity {
  readonly info: SsoProviderInfo;
  getIdToken(): Promise<string>;
  /** The identity service forgets that they came without an account. */
  discard(): Promise<void>;
  /** From now on the service vouches for whoever is signed in. */
  link(): Promise<void>;
}

/** Signing in through another service. */
export interface SsoSignIn {
  /**
   * Opens the page of the service. A browser leaves this page for it, so the promise never resolves. The
   * phone shell shows it above this page; when the user is back, it resolves to whether they signed in.
   */
  start(provider: SsoProvider): Promise<boolean>;
  /** Who has come back to the page; undefined if they gave up. */
  takeResult(): Promise<SsoIdentity | undefined>;
}
