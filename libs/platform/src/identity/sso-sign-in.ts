/** Other services that can vouch for a person, by way of the identity service. */
export type SsoProvider = 'google' | 'microsoft';

/** What another service knows about a person. A text is empty if the service doesn't send it. */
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
  /** Makes the identity service forget a person who came without an account. */
  discard(): Promise<void>;
  /** Links the service to the signed-in user, who can sign in through it from now on. */
  link(): Promise<void>;
}

/** Signing in through another service. */
export interface SsoSignIn {
  /**
   * Opens the page of the service. A browser leaves this page for it, so the promise never resolves. The
   * phone shell shows it above this page; when the user is back, it resolves to whether they signed in.
   */
  start(provider: SsoProvider): Promise<boolean>;
  /** The person who has come back from the service, or undefined if they gave up. */
  takeResult(): Promise<SsoIdentity | undefined>;
}
