import { type Signal, inject, resource } from '@angular/core';
import { FlexTimePeriodsService } from '#app/school/flex-time/flex-time-periods-service.ts';
import {
  FLEX_REGISTRATIONS_CHANGED,
  FlexTimeRegistrationService,
} from '#app/school/flex-time/flex-time-registration-service.ts';
import { StudentScheduleService } from '#app/school/schedules/student-schedule-service.ts';
import { SorlaFacade } from '#app/session/sorla-facade.ts';
import type { ShownPerson } from '#app/session/shown-person.ts';
import {
  type ScheduleItem,
  flexPeriodToScheduleItem,
  flexRegistrationToScheduleItem,
} from '#domain/schedule/schedule-item.ts';
import { ModuleToggleKey } from '#domain/sorla/module-toggle-key.ts';
import type { StudentSection } from '#generated/student_schedule';
import { lastLoaded } from '#ui/last-loaded/last-loaded.ts';
import { compareTexts } from '#ui/sort/compare-texts.ts';
import { refreshOn } from '#ui/stream-manager/refresh-on.ts';
import { injectToday } from '#ui/time/inject-today.ts';

/**
 * A person's classes and flex activities today, sorted by time. They stay after a failed refresh.
 */
export function injectTodaysSchedule(
  { hash: personHash, isProfile }: ShownPerson,
  isStudent: Signal<boolean>,
) {
  const periods = inject(FlexTimePeriodsService);
  const registrations = inject(FlexTimeRegistrationService);
  const sections = inject(StudentScheduleService);
  const sorla = inject(SorlaFacade);
  const day = injectToday();

  async function flexItems(hash: string, today: Date): Promise<ScheduleItem[]> {
    if (!sorla.getModuleEnabled(ModuleToggleKey.FLEX_TIME_ENABLED)) return [];
    if (isStudent()) {
      const own = await registrations.fetchForPerson(hash, today, today);
      return own.map(flexRegistrationToScheduleItem);
    }
    // The activities that staff offer are available only for the signed-in person.
    if (isProfile) return [];
    return (await periods.fetchAll(today, today, true)).flatMap(period =>
      period.activityInstances.map(instance =>
        flexPeriodToScheduleItem({ ...period, activityInstances: [instance] }),
      ),
    );
  }

  const schedule = resource({
    params: () => (personHash() ? { hash: personHash(), day: day() } : undefined),
    loader: async ({
      params: { hash, day: today },
    }): Promise<(ScheduleItem | StudentSection)[]> => {
      const [classes, activities] = await Promise.all([
        sections.getStudentSchedule(hash, today, today),
        flexItems(hash, today),
      ]);
      return [...classes, ...activities].sort((a, b) => compareTexts(a.startTime, b.startTime));
    },
  });
  refreshOn(FLEX_REGISTRATIONS_CHANGED, schedule);
  const subject = () => `${personHash()} ${day().toDateString()}`;
  return { source: schedule, loaded: lastLoaded(schedule, subject) };
}
