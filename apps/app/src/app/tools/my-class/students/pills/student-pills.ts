import { format } from 'date-fns';
import { formatTimeOfDay } from '#domain/date/time-of-day.ts';
import { fromDateTime } from '#domain/date/proto-date-converters.ts';
import { FlexCheckinStatus } from '#domain/report/report-filters.ts';
import type { FlexTimeActivityInstance, FlexTimePeriod } from '#generated/flex_time';
import { MyClassMessages } from '../../my-class-messages.ts';
import type { MyClassStudent, PastAssignment } from '../../state/my-class-types.ts';
import { hasAttended } from '../../state/student-sort.ts';
import type { PillView } from './pill-menu-component.ts';
import { StudentPillMessages as Messages } from './student-pill-messages.ts';

type Rows = PillView['rows'];

const clockTime = (time: Date) => format(time, 'h:mm a');

/**
 * Shows the check-ins since the page was opened and, for an activity's students, the check-in to
 * it. The page doesn't know other check-ins, so only an activity's students can appear as not
 * checked in.
 */
export function checkInPill(
  student: MyClassStudent,
  checkIns: readonly PastAssignment[],
): PillView | undefined {
  const { flexTimeActivity } = student;
  const isTardy = flexTimeActivity?.status === FlexCheckinStatus.TARDY;
  const atActivity = hasAttended(student) && {
    title: isTardy ? Messages.TARDY : Messages.CHECKED_IN,
    name: flexTimeActivity!.instance.activity?.name ?? '',
    checkedInAt: flexTimeActivity!.checkedInAt,
  };
  const all = [
    ...(atActivity ? [atActivity] : []),
    ...checkIns.map(({ label, assignedAt }) => ({
      title: Messages.CHECKED_IN,
      name: label,
      checkedInAt: assignedAt,
    })),
  ];
  if (!all.length) {
    if (!flexTimeActivity) return undefined;
    return {
      type: 'muted',
      icon: 'sl-not-checked-in',
      label: MyClassMessages.ARIA_LABEL_NOT_CHECKED_IN_DETAILS,
      heading: Messages.NOT_CHECKED_IN,
      rows: [],
    };
  }
  return {
    type: isTardy ? 'pending' : 'success',
    icon: 'sl-checkin-menu',
    label: MyClassMessages.ARIA_LABEL_CHECKED_IN_DETAILS,
    heading: Messages.CHECK_INS,
    rows: all.flatMap(({ title, name, checkedInAt }): Rows => [
      [title, name],
      ...(checkedInAt ? [[Messages.TIME, clockTime(checkedInAt)] as const] : []),
    ]),
  };
}

/** Shows the student's activity in the next flex period, or that they have none. */
export function flexTimePill(
  period: FlexTimePeriod,
  instance: FlexTimeActivityInstance | undefined,
): PillView {
  const rows: Rows = [
    [Messages.DATE, period.date ? format(fromDateTime(period.date), 'MMM d') : ''],
    [Messages.TIME, `${formatTimeOfDay(period.startTime)} - ${formatTimeOfDay(period.endTime)}`],
    [Messages.PERIOD, period.title],
  ];
  if (!instance) {
    return {
      type: 'muted',
      icon: 'sl-flextime-menu-o',
      label: MyClassMessages.ARIA_LABEL_FLEX_NOT_REGISTERED_DETAILS,
      heading: Messages.NOT_REGISTERED,
      rows,
      actions: [
        { value: 'assign', text: Messages.ASSIGN },
        { value: 'register', text: Messages.REGISTER },
      ],
    };
  }
  const activity = instance.activity;
  return {
    type: 'success',
    icon: 'sl-flextime-menu',
    label: MyClassMessages.ARIA_LABEL_FLEX_REGISTERED_DETAILS,
    heading: Messages.UPCOMING_ACTIVITY,
    rows: [
      ...rows,
      [Messages.ACTIVITY, activity?.name ?? ''],
      [Messages.TEACHER, activity?.createdByPerson?.name ?? ''],
      [Messages.LOCATION, activity?.location ?? ''],
    ],
  };
}

/**
 * Shows how often the student was praised or guided since the page was opened. Undefined if that is
 * never.
 */
export function behaviorPill(
  kind: 'praise' | 'guidance',
  past: readonly PastAssignment[],
): PillView | undefined {
  if (!past.length) return undefined;
  const isPraise = kind === 'praise';
  const name = isPraise
    ? MyClassMessages.ARIA_LABEL_PRAISE_ASSIGNED
    : MyClassMessages.ARIA_LABEL_GUIDANCE_ASSIGNED;
  return {
    type: isPraise ? 'default' : 'guidance',
    icon: isPraise ? 'sl-praise' : 'sl-guidance',
    text: String(past.length),
    label: `${name} ${past.length}`,
    id: isPraise ? 'tools-myclass-click-pill-prai' : 'tools-myclass-click-pill-guid',
    heading: isPraise ? Messages.PRAISE : Messages.GUIDANCE,
    // Consequences come last.
    rows: [
      ...countByType(past.filter(({ assignmentType }) => assignmentType === 'behavior')),
      ...countByType(past.filter(({ assignmentType }) => assignmentType === 'consequence')),
    ],
  };
}

function countByType(past: readonly PastAssignment[]): Rows {
  const counts = new Map<number, { readonly label: string; count: number }>();
  for (const { value, label } of past) {
    const type = counts.get(value) ?? { label, count: 0 };
    type.count++;
    counts.set(value, type);
  }
  return [...counts.values()].map(({ label, count }) => [label, String(count)]);
}
