/** A person in the form that edits them. */
export interface PersonFields {
  readonly firstname: string;
  readonly lastname: string;
  readonly email: string;
  /**
   * The one text that trimTyped leaves exactly as typed.
   */
  readonly password: string;
  readonly active: boolean;
  /**
   * A number, so leading zeros are not kept: 0042 is 42.
   */
  readonly pin: number;
  /** A `SorlaRoleType`. */
  readonly accountRoleType: string;
  readonly displayName: string;
  readonly customDisplayName: boolean;
  /** A calendar day, as local midnight. */
  readonly birthdate: Date | null;
  readonly studentId: string;
  readonly grade: string;
  readonly phoneNumber: string;
  /** The hashes of schools in a district. */
  readonly parentGroups: readonly string[];
  readonly disabledDM: boolean;
  readonly asbMember: boolean;
  readonly idField1: string;
  readonly idField2: string;
  /**
   * Compared as JSON when changes are looked for, so a different order already counts as a change.
   */
  readonly parentEmail: readonly string[];
  readonly parentPhone: readonly string[];
  readonly enableParentNotification: boolean;
  readonly sisInclude: boolean;
}

/**
 * Shares its name with the interface, so one import gives both the type and these helpers.
 */
export const PersonFields = {
  // A function, so that each new form gets its own object and arrays.
  defaultValue: (): PersonFields => ({
    firstname: '',
    lastname: '',
    email: '',
    password: '',
    active: true,
    pin: 0,
    accountRoleType: '',
    displayName: '',
    customDisplayName: false,
    birthdate: null,
    studentId: '',
    grade: '',
    phoneNumber: '',
    parentGroups: [],
    disabledDM: false,
    asbMember: false,
    idField1: '',
    idField2: '',
    parentEmail: [],
    parentPhone: [],
    enableParentNotification: true,
    sisInclude: true,
  }),
  // Object.entries types keys as plain strings. The cast is right only for objects without further
  // properties.
  entries: (fields: Partial<PersonFields>) =>
    Object.entries(fields) as [keyof PersonFields, unknown][],
};
