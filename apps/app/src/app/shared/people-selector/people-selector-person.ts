/**
 * A person in the results or in the selection. The table shows a column if any row has a value for
 * it.
 */
export interface PeopleSelectorPerson {
  readonly personHash: string;
  readonly displayName: string;
  /** First and last name, if known. The display name may be another one. */
  readonly fullName?: string;
  readonly studentId?: string;
  readonly grade?: string;
  readonly email?: string;
  /** The name of their role. */
  readonly badge?: string;
  /** The type of their role. */
  readonly role?: string;
  readonly profileImageUrl?: string;
  /** The file name of their ID photo. */
  readonly profilePicture?: string;
  readonly status?: string;
  readonly school?: string;
  readonly teacherType?: string;
  /** The person is listed, but can't be chosen. */
  readonly disabled?: boolean;
}
