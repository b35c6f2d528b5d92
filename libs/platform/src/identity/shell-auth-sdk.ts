// The same in the phone shell, which shows the pages of other services beside its web view.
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
