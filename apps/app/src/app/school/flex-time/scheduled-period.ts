import type { MinimalFlexTimePeriod, Registration } from '#generated/flex_time';

/** A period with the place that a student has in it. */
export interface ScheduledPeriod extends MinimalFlexTimePeriod {
  readonly myRegistration?: Registration | undefined;
}
