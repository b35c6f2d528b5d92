/**
 * Stored instead of a Sorla while a tab is changing it, and the backend may be in either one. Stored instead of a
 * person while they sign in again because their sign-in has expired.
 */
export const CHANGING = '?';

/** Who is signed in, and in which Sorla, by their hashes. */
export interface Session {
  readonly person: string;
  readonly sorla: string;
}

/** Nobody is replaced while it isn't known yet who signs in next. */
export const isOtherPerson = (page: Session, stored: Session): boolean =>
  ![page.person, CHANGING].includes(stored.person);
