// The same parts for the phone shell, which shows the sign-in pages of other services in a browser
// window.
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
