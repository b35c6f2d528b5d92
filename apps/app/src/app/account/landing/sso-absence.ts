const KEY = 'ssoProvider';

/**
 * Remembers whether somebody has left the page to sign in at Google or Microsoft, and at which of
 * them.
 */
export const ssoAbsence = {
  provider: () => sessionStorage.getItem(KEY),
  start: (provider: string) => sessionStorage.setItem(KEY, provider),
  end: () => sessionStorage.removeItem(KEY),
};
