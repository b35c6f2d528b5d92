import {
  getSessionState,
  removeSessionState,
  setSessionState,
} from '#app/core/config/roster-stream-sso-flags.ts';

const KEY = 'ssoState';
const LIFETIME = 300_000;

/** Goes with a person to another service and has to come back with them. */
export function createSsoState(): string {
  const state = crypto.randomUUID();
  setSessionState(KEY, state, Date.now() + LIFETIME);
  return state;
}

/**
 * Where somebody comes from who is sent by another service: "here" if their sign-in was started on this
 * page, "portal" if it was started at the service. Anything else is no sign-in of theirs.
 */
export function validateState(returnedState: string): 'here' | 'portal' | 'unknown' {
  const stored = getSessionState(KEY);
  removeSessionState(KEY);
  const pending = stored && stored.expiry >= Date.now() ? stored.state : '';
  if (pending !== returnedState) return 'unknown';
  return pending ? 'here' : 'portal';
}
