import { Service, inject, resource } from '@angular/core';
import { addMonths } from 'date-fns';
import {
  FLEX_REGISTRATIONS_CHANGED,
  FlexTimeRegistrationService,
} from '#app/school/flex-time/flex-time-registration-service.ts';
import { FlexTimePeriodsService } from '#app/school/flex-time/flex-time-periods-service.ts';
import type { ScheduledPeriod } from '#app/school/flex-time/scheduled-period.ts';
import { injectShownPerson } from '#app/session/shown-person.ts';
import { lastLoaded } from '#ui/last-loaded/last-loaded.ts';
import { refreshOn } from '#ui/stream-manager/refresh-on.ts';

/**
 * The flex periods of today and the coming month for the person whose page is open, with their
 * registrations.
 */
@Service({ autoProvided: false })
export class StFlexTimeService {
  private readonly periods = inject(FlexTimePeriodsService);
  private readonly registrations = inject(FlexTimeRegistrationService);
  private readonly person = injectShownPerson();

  readonly schedule = resource({
    params: () => this.person.hash() || undefined,
    loader: ({ params }) => this.fetchSchedule(params),
  });
  /** Stays after a failed refresh, so that a failed registration can be tried again. */
  readonly loaded = lastLoaded(this.schedule, this.person.hash);

  constructor() {
    refreshOn(FLEX_REGISTRATIONS_CHANGED, this.schedule);
  }

  private async fetchSchedule(personHash: string): Promise<ScheduledPeriod[]> {
    const now = new Date();
    const end = addMonths(now, 1);
    const [periods, registrations] = await Promise.all([
      this.periods.fetchAllMinimal(now, end),
      this.registrations.fetchForPerson(personHash, now, end),
    ]);
    const schedule = periods.map(period => ({
      ...period,
      myRegistration: registrations.find(
        ({ registration }) => registration.value?.periodId === period.id,
      ),
    }));
    // Somebody who has left has nothing to register for.
    const hasLeft = this.person.person()?.archived;
    return hasLeft ? schedule.filter(({ myRegistration }) => myRegistration) : schedule;
  }
}
