// What is needed of the vendor's code, so that the build can leave out the rest.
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
} from 'firebase/auth';
