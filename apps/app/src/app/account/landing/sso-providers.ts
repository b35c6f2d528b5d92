import { LandingMessages } from './landing-messages.ts';

/**
 * The services through which people can sign in. Some work through the identity service, some
 * directly, and all of them through the broker of the school's roster.
 */
export const SSO_PROVIDERS = [
  { id: 'google', way: 'identity', text: LandingMessages.GOOGLE_SIGN_IN },
  { id: 'microsoft', way: 'identity', text: LandingMessages.MICROSOFT_SIGN_IN },
  { id: 'clever', way: 'clever', text: LandingMessages.CLEVER_SIGN_IN },
  { id: 'classlink', way: 'broker', text: LandingMessages.CLASSLINK_SIGN_IN },
] as const;
