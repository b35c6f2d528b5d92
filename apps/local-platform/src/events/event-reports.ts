import { toDateTime } from '#domain/date/proto-date-converters.ts';
import { EventReportColumn } from '#domain/event/event-report-column.ts';
import { ReportColumn } from '#domain/report/report-column.ts';
import { ReportType } from '#domain/report/report-type.ts';
import { displayNameOf } from '../people/person-view.ts';
import { defineReport } from '../reports/define-report.ts';
import { actorOf, requireRight } from '../roles/actor-of.ts';
import { hasStatus, ticketCountOf } from './attendance.ts';
import { mayManageEvent } from './event-managers.ts';
import type { EventGuest } from './event-guests.ts';
import { eventPersonView, peopleOf } from './event-person-view.ts';
import { requireEvent } from './event-rights.ts';

interface Row extends EventGuest {
  readonly studentId: string;
}

const wireTime = (time: Date | undefined) => time && toDateTime(time);

defineReport<'eventFilters', Row>({
  type: ReportType.EVENT_PEOPLE,
  filtersField: 'eventFilters',
  // The right depends on the event, so the rows check it.
  permissions: () => true,
  rows({ school, caller, filters: { contextHash, personStatus } }) {
    const viewer = actorOf(school, caller);
    const { content } = requireEvent(viewer, contextHash);
    requireRight(mayManageEvent(viewer, content));
    return peopleOf(viewer, content.data, one => hasStatus(one, personStatus)).map(one => ({
      ...one,
      studentId: eventPersonView(viewer, one).studentId,
    }));
  },
  toInfo: ({ person, attendance, studentId }) => ({
    case: 'eventPerson',
    value: {
      name: displayNameOf(person),
      studentId,
      tickets: ticketCountOf(attendance),
      checkinTime: wireTime(attendance.checkedInAt),
      checkoutTime: wireTime(attendance.checkedOutAt),
    },
  }),
  columns: [
    { key: ReportColumn.NAME, header: 'Name', value: ({ person }) => displayNameOf(person) },
    { key: ReportColumn.STUDENT_ID, header: 'ID', value: ({ studentId }) => studentId },
    {
      key: EventReportColumn.TICKETS,
      header: 'Tickets',
      value: ({ attendance }) => ticketCountOf(attendance),
    },
    {
      key: EventReportColumn.CHECKIN_TIME,
      header: 'Checked in',
      value: ({ attendance }) => attendance.checkedInAt,
    },
    {
      key: EventReportColumn.CHECKOUT_TIME,
      header: 'Checked out',
      value: ({ attendance }) => attendance.checkedOutAt,
    },
  ],
});
