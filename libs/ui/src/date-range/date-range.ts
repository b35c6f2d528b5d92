/** From the start of one day to the end of another; half empty only while it is being picked. */
export interface DateRange {
  readonly start: Date | null;
  readonly end: Date | null;
}
