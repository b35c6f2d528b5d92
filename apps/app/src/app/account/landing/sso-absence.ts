const KEY = 'ssoProvider';

/** Remembers with whom somebody is who has left the page for Google or Microsoft, and will come back. */
export const ssoAbsence = {
  provider: () => sessionStorage.getItem(KEY),
  start: (provider: string) => sessionStorage.setItem(KEY, provider),
  end: () => sessionStorage.removeItem(KEY),
};
