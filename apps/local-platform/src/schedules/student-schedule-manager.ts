/*
 * Returns a person's classes for a range of days. It settles whether the caller may read them,
 * then checks the range, and finally joins the sections of each day in date order.
 */
import { Code } from '@connectrpc/connect';
import { addDays } from 'date-fns/addDays';
import { differenceInCalendarDays } from 'date-fns/differenceInCalendarDays';
import { fromDate } from '#domain/date/proto-date-converters.ts';
import { Permission } from '#domain/role/permission.ts';
import { StudentScheduleManager } from '#generated/services/student_schedule_manager';
import { callerOf } from '../caller.ts';
import { isThereOn } from '../people/people-at-start.ts';
import { visiblePerson } from '../people/visible-people.ts';
import { platformService } from '../platform-service.ts';
import { hasPermission } from '../roles/permissions-of.ts';
import { sectionsOn } from './sections.ts';
import { refuseIf } from './timetable.ts';

/**
 * Leaves room for a full leap year, with both its first and last day counted.
 */
const MAX_DAYS = 366;

const access = { getStudentScheduleForRecipient: 'signed in' } as const;

export const studentScheduleManager = platformService(StudentScheduleManager, access, school => ({
  getStudentScheduleForRecipient({ recipientPersonHash: hash, startDate, endDate }, context) {
    const caller = callerOf(context);
    // Reading your own schedule takes one permission. Reading another person's takes a different
    // one, and that person must also be visible to the caller.
    const mayRead =
      hash === caller.hash
        ? hasPermission(school, caller, Permission.STUDENT_SCHEDULE_VIEW)
        : hasPermission(school, caller, Permission.VIEW_PROFILE) &&
          !!visiblePerson(school, caller, hash);
    refuseIf(!mayRead, 'You may not see this schedule', Code.PermissionDenied);
    refuseIf(!startDate || !endDate, 'A schedule needs a first and a last day');

    const first = fromDate(startDate!);
    // Both ends count, so 12 May to 12 May gives 0 + 1 = 1 day. An end before the start gives 0 or
    // less.
    const length = differenceInCalendarDays(fromDate(endDate!), first) + 1;
    // Phrased as a negated range so that NaN, the length for an invalid date, is refused as well.
    refuseIf(!(length >= 1 && length <= MAX_DAYS), 'A schedule covers between a day and a year');
    const days = Array.from({ length }, (_, index) => addDays(first, index));
    // Drops days on which the person is not at the school.
    const schoolDays = days.filter(day => isThereOn(school, day)(hash));
    return { studentSchedule: schoolDays.flatMap(day => sectionsOn(school, hash, day)) };
  },
}));
