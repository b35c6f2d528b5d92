import type { MinimalFlexTimePeriod, Registration } from '#generated/flex_time';

/** A period with the registration of one student. */
export interface ScheduledPeriod extends MinimalFlexTimePeriod {
  readonly myRegistration?: Registration | undefined;
}
