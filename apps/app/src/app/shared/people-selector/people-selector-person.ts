/** A row of the results or of the selection. The table shows the columns that some row has. */
export interface PeopleSelectorPerson {
  readonly personHash: string;
  readonly displayName: string;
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
  /** Listed, but not to be chosen. */
  readonly disabled?: boolean;
}
