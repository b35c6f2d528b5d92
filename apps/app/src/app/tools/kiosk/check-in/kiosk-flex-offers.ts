/*
 * Turns the flex activities of the coming week into kiosk offers and checks students in to them.
 * load() fills the period signal, and the two filter signals narrow it down to a set of keys,
 * against which isShown tests an offer. The filters only affect what isShown answers, not which
 * offers load() returns. A check-in does not rely on the loaded periods: it reads today's
 * instances again.
 */
import { Service, computed, inject, signal } from '@angular/core';
import { addDays, startOfToday } from 'date-fns';
import { FlexTimeActivityInstanceService } from '#app/school/flex-time/flex-time-activity-instance-service.ts';
import { FlexTimePeriodsService } from '#app/school/flex-time/flex-time-periods-service.ts';
import { FlexTimePermissionsService } from '#app/school/flex-time/flex-time-permissions-service.ts';
import { teacherOptions } from '#app/school/flex-time/teacher-options.ts';
import { hasPeriodEnded } from '#domain/flex-time/flex-period.ts';
import type { FlexTimeActivity, FlexTimePeriod } from '#generated/flex_time';
import { getAppColor } from '#ui/color/get-app-color.ts';
import type { KioskOutcome, KioskPerson, KioskType } from '../flow/kiosk-flow-config.ts';
import { repeatReading } from '../flow/repeat-reading.ts';
import { KioskCheckInMessages as Messages } from './kiosk-check-in-messages.ts';
import { KioskCheckins } from './kiosk-checkins.ts';

const DAYS = 7;
export const ICON = 'sl-flextime-menu';

/**
 * Builds the key both for the offers and for shownKeys, so that isShown can match them: id 12
 * gives "flex:12". Devices store these keys, so another format would lose the choices of a kiosk
 * that is already set up.
 */
const keyOf = ({ id }: FlexTimeActivity) => `flex:${id}`;

/**
 * The flex activities that a kiosk can offer, with the filters of its setup. An activity stays on
 * offer in later periods: each check-in counts for the current period, or for the next one.
 */
@Service({ autoProvided: false })
export class KioskFlexOffers {
  private readonly checkins = inject(KioskCheckins);
  private readonly instances = inject(FlexTimeActivityInstanceService);
  private readonly periodsService = inject(FlexTimePeriodsService);
  private readonly periods = signal<readonly FlexTimePeriod[]>([]);

  /** Staff with activities of their own see only those. */
  readonly isSelfManager = inject(FlexTimePermissionsService).isFlexTimeSelfManager();
  readonly periodId = signal<number | null>(null);
  readonly teacher = signal<string | null>(null);
  readonly periodOptions = computed(() => this.periodsService.formatPeriodsOptions(this.periods()));
  /**
   * Empty while no period is chosen. Instances without an activity drop out, because flatMap adds
   * nothing for an empty array.
   */
  private readonly shown = computed(() =>
    this.periods()
      .filter(({ id }) => id === this.periodId())
      .flatMap(period => period.activityInstances.flatMap(({ activity }) => activity ?? [])),
  );
  /**
   * Built before the teacher filter applies, so choosing one teacher does not remove the others
   * from the list.
   */
  readonly teacherOptions = computed(() => teacherOptions(this.shown()));
  private readonly shownKeys = computed(() => {
    const teacher = this.teacher();
    const ofTeacher = this.shown().filter(one => !teacher || one.createdByPerson?.hash === teacher);
    return new Set(ofTeacher.map(keyOf));
  });

  isShown({ key }: KioskType): boolean {
    return this.shownKeys().has(key);
  }

  async load(): Promise<KioskType[]> {
    const today = startOfToday();
    const end = addDays(today, DAYS);
    const periods = await this.periodsService.fetchAll(today, end, this.isSelfManager);
    // Ended periods leave only the filter. Their activities still become offers below, since those
    // are read from the unfiltered periods.
    const coming = periods.filter(period => !hasPeriodEnded(period));
    this.periods.set(coming);
    // Each load moves the filter back to the first period that has not ended, but leaves the
    // chosen teacher.
    this.periodId.set(coming[0]?.id ?? null);
    const activities = periods.flatMap(period =>
      period.activityInstances.flatMap(({ activity }) => activity ?? []),
    );
    // Offers each activity once, though it may occur in several periods. For the ids 4, 7, 4 the
    // map keeps the order 4, 7 and takes the data of the later 4.
    return [...new Map(activities.map(one => [one.id, one])).values()].map(activity => ({
      key: keyOf(activity),
      name: activity.name,
      icon: ICON,
      color: getAppColor('flextime'),
      act: person => this.checkIn(activity, person),
    }));
  }

  private async checkIn(activity: FlexTimeActivity, person: KioskPerson): Promise<KioskOutcome> {
    // Worked out for each check-in, because a kiosk may run past midnight after its offers were
    // loaded.
    const today = startOfToday();
    const days = { startDate: today, endDate: today };
    const places = await repeatReading(() =>
      this.instances.fetchAll({ ...days, activityTemplateId: activity.id }),
    );
    // Takes the first match in the order of the service. If the periods are 9:00 to 9:45 and 10:15
    // to 11:00, a scan at 10:00 counts for the second. If none is left today, the student is
    // refused without a check-in request.
    const place = places.find(({ period }) => period && !hasPeriodEnded(period));
    if (!place)
      return { heading: Messages.DENIED(person.displayName), refusals: [Messages.NOT_TODAY] };

    const refusal = await this.checkins.checkIn(person, place.checkinReasonId);
    if (refusal) return refusal;
    return {
      title: Messages.CHECKED_IN,
      name: activity.name,
      iconName: ICON,
      iconColor: getAppColor('flextime'),
      person,
      showsPhoto: activity.showStudentPhotoOnCheckin,
    };
  }
}
