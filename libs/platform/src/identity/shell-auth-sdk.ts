// The same exports as `browser-auth-sdk.ts`, for the phone shell. It shows the sign-in pages of
// other services in a browser window.
export {
  GoogleAuthProvider,
  OAuthProvider,
  connectAuthEmulator,
  deleteUser,
  getAdditionalUserInfo,
  getAuth,
  getRedirectResult,
  linkWithCredential,
  linkWithRedirect,
  onIdTokenChanged,
  signInWithCustomToken,
  signInWithRedirect,
  signOut,
} from 'firebase/auth/cordova';
