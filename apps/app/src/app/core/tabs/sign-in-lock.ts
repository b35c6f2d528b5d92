import { waitForLock } from './wait-for-lock.ts';

/** Tabs share this lock while they sign somebody in. */
const LOCK = 'signIn';
/** How long a sign-out waits for them, in milliseconds. */
const LONGEST_SIGN_IN = 3000;

/** Runs a sign-in, and lets a sign-out in any tab wait for its end. */
export async function whileSigningIn<T>(signIn: () => Promise<T>): Promise<T> {
  let running: Promise<T> | undefined;
  const run = () => (running ??= signIn());
  try {
    await navigator.locks.request(LOCK, { mode: 'shared' }, run);
  } catch {
    // The browser forbids locks, or the sign-in has failed, which the caller learns below.
  }
  return run();
}

/** Otherwise a sign-in that ends at the same moment could store the session again. */
export const waitForSignIns = () => waitForLock(LOCK, LONGEST_SIGN_IN);
