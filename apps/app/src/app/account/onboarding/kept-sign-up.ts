import type { Place } from '#platform/places/places.ts';

const KEY = 'SignUp';

export const EMPTY_SIGN_UP = {
  personalData: {
    firstName: '',
    lastName: '',
    email: '',
    phoneNumber: '',
    roleType: '',
    grade: '',
  },
  /** The Sorla to create. */
  sorlaData: { sorlaName: '', place: null as Place | null },
  /** The address to which the PIN of an invitation was sent. */
  joinEmail: '',
  /** The address to which the last verification code was sent. */
  codeSentTo: '',
};

/**
 * What somebody has typed while signing up, except for the password and the codes. An empty text
 * means that there is none.
 */
export type SignUpData = Readonly<typeof EMPTY_SIGN_UP>;

/**
 * The tab keeps the data of an unfinished sign-up, because phones reload a page while its user reads
 * the code in their mail.
 */
export const keptSignUp = {
  read: (): SignUpData => ({
    ...EMPTY_SIGN_UP,
    ...(JSON.parse(sessionStorage.getItem(KEY) ?? '{}') as object),
  }),
  write: (data: SignUpData) => sessionStorage.setItem(KEY, JSON.stringify(data)),
  clear: () => sessionStorage.removeItem(KEY),
};
