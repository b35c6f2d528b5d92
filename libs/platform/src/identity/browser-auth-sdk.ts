import type { FirebaseApp } from 'firebase/app';
import * as vendor from 'firebase/auth';
import { DeviceSetting } from '../storage/device-setting.ts';

// Only these parts of the vendor's code are used, so that the build can leave out the rest.
export {
  GoogleAuthProvider,
  OAuthProvider,
  connectAuthEmulator,
  deleteUser,
  getAdditionalUserInfo,
  linkWithCredential,
  onIdTokenChanged,
} from 'firebase/auth';

/**
 * On phones and in Safari, the resolver loads a script from Google before anything else. Where that
 * host is blocked, nobody could sign in, so only the calls that need the resolver get it.
 */
const resolver = vendor.browserPopupRedirectResolver;

/**
 * Not empty after the signed-in user has left the page to link another service. In that case, the
 * SDK can't restore the session without the resolver.
 */
const startedLink = new DeviceSetting('startedLink');

export const getAuth = (app: FirebaseApp): vendor.Auth =>
  vendor.initializeAuth(app, {
    persistence: [
      vendor.indexedDBLocalPersistence,
      vendor.browserLocalPersistence,
      vendor.browserSessionPersistence,
    ],
    ...(startedLink.get() && { popupRedirectResolver: resolver }),
  });

export const getRedirectResult = (auth: vendor.Auth) => vendor.getRedirectResult(auth, resolver);

export const signInWithRedirect = (auth: vendor.Auth, provider: vendor.AuthProvider) =>
  vendor.signInWithRedirect(auth, provider, resolver);

export function linkWithRedirect(user: vendor.User, provider: vendor.AuthProvider) {
  startedLink.set('true');
  return vendor.linkWithRedirect(user, provider, resolver);
}

export async function signInWithCustomToken(auth: vendor.Auth, token: string): Promise<void> {
  await vendor.signInWithCustomToken(auth, token);
  startedLink.set('');
}

export async function signOut(auth: vendor.Auth): Promise<void> {
  await vendor.signOut(auth);
  startedLink.set('');
}
