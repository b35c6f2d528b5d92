/** The values of a row by the key of their field. An empty cell has no value. */
export type UploadValues = {
  readonly [K in UploadFieldKey]?: (typeof KINDS)[K] extends { hasSeveral: true }
    ? readonly string[]
    : string;
};

export interface UploadRow extends UploadValues {
  /** The row as it stands in the file, for naming it in messages and returning it in a download. */
  readonly source: {
    /** Counted from 0 below the headers. Empty and removed rows count too. */
    readonly index: number;
    readonly cells: readonly string[];
  };
}

/** A row that was not imported, with the reason. */
export interface UploadErrorRow {
  readonly row: UploadRow;
  readonly errors: string | readonly string[];
  /** The row's `source.index`. */
  readonly recordIndex: number;
  /** Whose cell the first error is about. */
  readonly field?: UploadFieldKey | undefined;
}

export interface UploadError {
  readonly message: string;
  /** Whose cell has to be corrected. */
  readonly field?: UploadFieldKey | undefined;
}

export interface ListUploaderValidation {
  /** Errors that concern the whole file. */
  readonly formatErrors: readonly string[];
  /** `recordIndex` is the index among the checked rows. */
  readonly rowErrors: readonly (UploadError & { readonly recordIndex: number })[];
}

interface UploadFieldKind {
  readonly name: string;
  /**
   * Other titles for the column, in lower case without blanks and punctuation, and with "number" for
   * "#".
   */
  readonly titles: RegExp;
  /** Whether every row needs a value. */
  readonly required?: boolean;
  /** Whether the value identifies the person. */
  readonly identifies?: boolean;
  /** Whether several columns can provide the field. */
  readonly hasSeveral?: boolean;
}

/** A field that a column can provide. */
export interface ListUploaderField extends UploadFieldKind {
  readonly key: UploadFieldKey;
}

const KINDS = {
  email: { name: 'Email', titles: /^(student)?e?mail(address)?$/, identifies: true },
  studentId: {
    name: 'Student ID',
    titles: /^(student)?(id|idnumber)$|^studentnumber$/,
    identifies: true,
  },
  name: { name: 'Full name', titles: /^(student)?name$/ },
  firstName: { name: 'First name', titles: /^(first|givenname|forename)$/ },
  lastName: { name: 'Last name', titles: /^(last|familyname|surname)$/ },
  role: { name: 'Role', titles: /^(role)?type$/ },
  grade: { name: 'Grade', titles: /^gr$|^gradelevel$/ },
  displayName: { name: 'Display name', titles: /^(preferredname|nickname)$/ },
  phoneNumber: { name: 'Phone number', titles: /^(phone|mobile|cell)$/ },
  birthdate: { name: 'Birth date', titles: /^(birthday|dateofbirth|dob)$/ },
  groups: { name: 'Groups', titles: /^groups?\d*$/, hasSeveral: true },
  password: { name: 'Password', titles: /^initialpassword$/ },
  idField1: { name: 'ID field 1', titles: /^id1$/ },
  idField2: { name: 'ID field 2', titles: /^id2$/ },
  parentEmails: { name: 'Parent emails', titles: /^(parent|guardian)emails?$/ },
  parentPhones: { name: 'Parent phones', titles: /^(parent|guardian)phone(number)?s?$/ },
  listTitle: { name: 'List title', titles: /^(title|list|listname|userlist)$/, required: true },
  count: { name: 'Count', titles: /^(amount|quantity)$/, required: true },
  guests: { name: 'Guests', titles: /^guests?(name)?\d*$/, hasSeveral: true },
} as const satisfies Record<string, UploadFieldKind>;

type UploadFieldKey = keyof typeof KINDS;

/**
 * Callers choose from these, for example `[UploadFields.email, { ...UploadFields.count, required:
 * false }]`.
 */
export const UploadFields = Object.fromEntries(
  Object.entries(KINDS).map(([key, kind]) => [key, { key, ...kind }]),
) as unknown as Readonly<Record<UploadFieldKey, ListUploaderField>>;
