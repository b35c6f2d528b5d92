/**
 * A range from the start of one day to the end of another. One end is missing only while the user
 * picks it.
 */
export interface DateRange {
  readonly start: Date | null;
  readonly end: Date | null;
}
