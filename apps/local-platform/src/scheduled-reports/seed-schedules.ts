/*
 * Builds the sample schedules with which a school starts, from its own people, grades and first
 * bell schedule. Plain field lists come first; then each gets an ID, a creator, a creation time
 * and the scope of its creator. Nothing is stored here, and each call builds new objects, so the
 * live store and the seeded history can both call it. The history also relies on the order of the
 * list, because it picks failures by schedule ID.
 */
import { type MessageInitShape, create } from '@bufbuild/protobuf';
import { subDays } from 'date-fns/subDays';
import { toDateTime } from '#domain/date/proto-date-converters.ts';
import { ReportType } from '#domain/report/report-type.ts';
import { Weekday } from '#domain/schedule/weekday.ts';
import { DeliveryType, SisTemplate } from '#domain/scheduled-report/scheduled-report-options.ts';
import { ScheduledReportFrequency } from '#domain/scheduled-report/scheduled-report-frequency.ts';
import { ScheduledReportSchema } from '#generated/scheduled_report';
import { displayNameOf } from '../people/person-view.ts';
import { reportPerson } from '../reports/report-person.ts';
import type { School } from '../school.ts';
import { storedSchedules } from '../schedules/timetable.ts';
import { scopeOf } from './report-scope.ts';
import type { StoredSchedule } from './scheduled-reports.ts';

type ReportInit = MessageInitShape<typeof ScheduledReportSchema>;

const { Daily, Weekly, Periodic } = ScheduledReportFrequency;
const { EMAIL, SFTP } = DeliveryType;
const SERVER = { sftpHost: 'sftp.attendance.example', sftpUserName: 'sorla' };

/** Returns schedules with every frequency and delivery method. One of them is switched off. */
export function seedSchedules(school: School): StoredSchedule[] {
  // Archived people could otherwise become creators or recipients, or add grades that nobody has
  // now.
  const people = [...school.people.values()].filter(({ isArchived }) => !isArchived);
  const owner = people.find(({ role }) => role === 'OWNER');
  const manager = people.find(({ role }) => role === 'MANAGER') ?? owner;
  // The empty array drops people without a grade, such as staff.
  const grades = [...new Set(people.flatMap(({ grade }) => grade || []))].sort();
  const [bellSchedule] = storedSchedules(school);
  // A conference has no classes and no reports.
  if (!owner || !manager || !bellSchedule || !grades.length) return [];

  const email = [owner.email, manager.email];
  // The position determines the ID and the creator. Add new reports at the end, or the seeded
  // failures for IDs 1 and 4 move to other reports.
  const reports: ReportInit[] = [
    {
      name: 'Hall passes of the day',
      reportType: ReportType.HALL_PASS_HISTORY,
      filters: { case: 'hallPassFilters', value: { studentCreated: 'all' } },
      frequency: Daily,
      time: '15:30',
      deliveryType: [EMAIL],
      email,
    },
    {
      name: 'Behaviors of the week',
      reportType: ReportType.PBIS_HISTORY,
      filters: { case: 'pbisFilters', value: { grade: grades } },
      frequency: Weekly,
      day: Weekday.FRIDAY,
      time: '16:00',
      deliveryType: [EMAIL],
      email,
    },
    {
      name: 'Tardies for attendance',
      reportType: ReportType.CHECKIN_TARDY,
      filters: { case: 'checkInFilters', value: { checkinReasonIds: [1] } },
      frequency: Periodic,
      periodWaitToSend: 10,
      bellSchedules: [bellSchedule.id],
      deliveryType: [SFTP],
      ...SERVER,
      sisTemplate: SisTemplate.AERIES,
    },
    {
      name: 'Overdue consequences',
      reportType: ReportType.PBIS_CONS_OVERDUE,
      filters: { case: 'pbisFilters', value: { grade: grades } },
      frequency: Daily,
      time: '07:30',
      deliveryType: [EMAIL, SFTP],
      email,
      ...SERVER,
    },
    {
      name: 'Student hall passes by type',
      reportType: ReportType.HALL_PASS_TYPES,
      filters: { case: 'hallPassFilters', value: { studentCreated: 'student' } },
      frequency: Weekly,
      day: Weekday.MONDAY,
      time: '07:00',
      deliveryType: [EMAIL],
      email,
    },
    {
      name: 'Check ins before exams',
      reportType: ReportType.CHECKIN_HISTORY,
      filters: { case: 'checkInFilters', value: { grade: grades.slice(-1) } },
      frequency: Daily,
      time: '12:00',
      deliveryType: [EMAIL],
      email,
      active: false,
    },
  ];
  return reports.map((fields, index) => {
    // The owner gets IDs 1, 3 and 5, the manager 2, 4 and 6.
    const creator = index % 2 ? manager : owner;
    // The default for active comes before the fields, so the last report can switch itself off,
    // while the ID and creator come after them. The creation times go from 80 days before the
    // seeding, for the first report, to 35 for the sixth, in steps of 9.
    const report = create(ScheduledReportSchema, {
      active: true,
      ...(fields as object),
      id: index + 1,
      createdBy: displayNameOf(creator),
      createdById: reportPerson(school, creator).id,
      createdAt: toDateTime(subDays(school.seededAt, 80 - index * 9)),
    });
    // Kept outside the report, and blank for reports without a server.
    const sftpPassword = report.sftpHost ? 'example' : '';
    return { report, ...scopeOf(school, creator), sftpPassword };
  });
}
