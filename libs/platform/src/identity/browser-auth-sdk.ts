import type { FirebaseApp } from 'firebase/app';
import * as vendor from 'firebase/auth';
import { DeviceSetting } from '../storage/device-setting.ts';

// What is needed of the vendor's code, so that the build can leave out the rest.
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
 * Phones and Safari load its script from Google before anything else, so nobody could sign in where that
 * host is blocked. Only the calls that need it get it.
 */
const resolver = vendor.browserPopupRedirectResolver;

/** Not empty once the signed-in user has left to link another service. The SDK can't restore them without the resolver. */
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
