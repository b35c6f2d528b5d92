import { LandingMessages } from './landing-messages.ts';

/**
 * Those who can vouch for a person: by way of the identity service, themselves, or only through the broker
 * of the school's roster, which knows them all.
 */
export const SSO_PROVIDERS = [
  { id: 'google', way: 'identity', text: LandingMessages.GOOGLE_SIGN_IN },
  { id: 'microsoft', way: 'identity', text: LandingMessages.MICROSOFT_SIGN_IN },
  { id: 'clever', way: 'clever', text: LandingMessages.CLEVER_SIGN_IN },
  { id: 'classlink', way: 'broker', text: LandingMessages.CLASSLINK_SIGN_IN },
] as const;
