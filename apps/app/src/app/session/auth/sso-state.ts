import {
  getSessionState,
  removeSessionState,
  setSessionState,
} from '#app/core/config/roster-stream-sso-flags.ts';

const KEY = 'ssoState';
const LIFETIME = 300_000;

/** Creates a random text that another service has to return with the person. */
export function createSsoState(): string {
  const state = crypto.randomUUID();
  setSessionState(KEY, state, Date.now() + LIFETIME);
  return state;
}

/**
 * Where a person returning from another service started: "here" if it was on this page, "portal" if
 * it was at the service. Anything else is not a sign-in that they started.
 */
export function validateState(returnedState: string): 'here' | 'portal' | 'unknown' {
  const stored = getSessionState(KEY);
  removeSessionState(KEY);
  const pending = stored && stored.expiry >= Date.now() ? stored.state : '';
  if (pending !== returnedState) return 'unknown';
  return pending ? 'here' : 'portal';
}
