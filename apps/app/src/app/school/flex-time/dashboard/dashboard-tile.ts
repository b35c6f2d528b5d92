import {
  hasPeriodEnded,
  isPastDeadline,
  isPeriodInProgress,
} from '#domain/flex-time/flex-period.ts';
import type { FlexTimeActivityInstance, FlexTimePeriod } from '#generated/flex_time';
import type { SlTagColor } from '#ui/tag/sl-tag-component.ts';
import { FtmDashboardMessages as Messages } from './ftm-dashboard-messages.ts';

interface Counts {
  readonly registered: number;
  readonly checkedIn: number;
  readonly absent: number;
}

/** The counts of a period, or of one activity in it. */
export interface DashboardTile extends Counts {
  readonly name: string;
  readonly periodId: number;
  readonly activityId?: number;
  /** The room and the teacher. */
  readonly details: string;
  readonly teacherHash?: string;
  readonly isOverbooked?: boolean;
  /** The number of students without an activity. Only periods have it. */
  readonly unregistered?: number;
  readonly tags: readonly { readonly text: string; readonly color: SlTagColor }[];
}

export function periodStatus(period: FlexTimePeriod, now: Date): DashboardTile['tags'][number] {
  if (isPeriodInProgress(period, now)) return { text: 'Started', color: 'green' };
  return hasPeriodEnded(period, now)
    ? { text: 'Ended', color: 'grey' }
    : { text: 'Not Started', color: 'blue' };
}

export function periodToTile(period: FlexTimePeriod, now: Date, details: string): DashboardTile {
  const counts = period.activityInstances.map(countsOf).reduce(add, {
    registered: 0,
    checkedIn: 0,
    absent: 0,
  });
  const isLocked = [period.studentRegistrationDeadline, period.teacherRegistrationDeadline].some(
    deadline => isPastDeadline(deadline, now),
  );
  return {
    ...counts,
    name: period.title,
    periodId: period.id,
    details,
    unregistered: Math.max(0, period.totalSpaces - counts.registered),
    tags: [
      periodStatus(period, now),
      ...(isLocked ? [{ text: Messages.PAST_DEADLINE, color: 'yellow' as const }] : []),
    ],
  };
}

export function instanceToTile(instance: FlexTimeActivityInstance): DashboardTile {
  const { activity, activityId, periodId, registered, spaces } = instance;
  const teacher = activity?.createdByPerson;
  return {
    ...countsOf(instance),
    name: activity?.name || Messages.NO_NAME,
    periodId,
    activityId,
    details: [teacher?.name, activity?.location].filter(Boolean).join(' · '),
    teacherHash: teacher?.hash ?? '',
    isOverbooked: spaces > 0 && registered > spaces,
    tags: [],
  };
}

const countsOf = ({ registered, checkinCount, absentees }: FlexTimeActivityInstance): Counts => ({
  registered,
  checkedIn: checkinCount,
  absent: absentees,
});

const add = (a: Counts, b: Counts): Counts => ({
  registered: a.registered + b.registered,
  checkedIn: a.checkedIn + b.checkedIn,
  absent: a.absent + b.absent,
});
