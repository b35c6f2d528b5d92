const KEY = 'ssoProvider';

/** Remembers that somebody has left the page to sign in at Google or Microsoft and will return. */
export const ssoAbsence = {
  provider: () => sessionStorage.getItem(KEY),
  start: (provider: string) => sessionStorage.setItem(KEY, provider),
  end: () => sessionStorage.removeItem(KEY),
};
