import type { FirebaseApp } from 'firebase/app';
import * as vendor from 'firebase/auth';

// Only these parts of the vendor's code are used, so that the build can leave out the rest.
export {
  GoogleAuthProvider,
  OAuthProvider,
  connectAuthEmulator,
  deleteUser,
  getAdditionalUserInfo,
  linkWithCredential,
  onIdTokenChanged,
  signInWithCustomToken,
  signOut,
} from 'firebase/auth';

/**
 * On phones and in Safari, the resolver loads a script from Google before anything else. Where that
 * host is blocked, nobody could sign in, so only the calls that need the resolver get it.
 */
const resolver = vendor.browserPopupRedirectResolver;

export const getAuth = (app: FirebaseApp): vendor.Auth =>
  vendor.initializeAuth(app, {
    persistence: [
      vendor.indexedDBLocalPersistence,
      vendor.browserLocalPersistence,
      vendor.browserSessionPersistence,
    ],
  });

export const getRedirectResult = (auth: vendor.Auth) => vendor.getRedirectResult(auth, resolver);

export const signInWithRedirect = (auth: vendor.Auth, provider: vendor.AuthProvider) =>
  vendor.signInWithRedirect(auth, provider, resolver);
