export interface FoundPerson {
  readonly hash: string;
  readonly displayName: string;
  readonly firstName: string;
  readonly lastName: string;
  /** A `SorlaRoleType`, or empty while it is not known. */
  readonly role: string;
  /** The badge of the person's role. */
  readonly badgeIconUrl: string;
}

/** Finds people of the current school. The app provides it. */
export abstract class PeopleSearch {
  /** By name, ID number or e-mail address. */
  abstract searchPeople(text: string): Promise<readonly FoundPerson[]>;
  abstract getPeopleDetails(hashes: readonly string[]): Promise<readonly FoundPerson[]>;
}
