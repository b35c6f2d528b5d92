import { Code, ConnectError } from '@connectrpc/connect';
import { endOfDay } from 'date-fns/endOfDay';
import { startOfDay } from 'date-fns/startOfDay';
import { startOfMonth } from 'date-fns/startOfMonth';
import { startOfWeek } from 'date-fns/startOfWeek';
import { fromDate } from '#domain/date/proto-date-converters.ts';
import { formatReportDay } from '#domain/report/report-date-range.ts';
import { Permission } from '#domain/role/permission.ts';
import { SORLA_STATUS_NUMBERS } from '#domain/sorla-directory/sorla-numbers.ts';
import { GraphGroupBy } from '#generated/common';
import { SorlaManager } from '#generated/services/sorla_manager';
import { type GetSorlaReportSummaryRequest, SorlaReportType } from '#generated/sorla_report';
import { callerOf } from '../caller.ts';
import { placeById } from '../hosted/find-places.ts';
import { groupBy } from '../lists/group-by.ts';
import { mayViewPagesOf, visiblePeople } from '../people/visible-people.ts';
import { platformService } from '../platform-service.ts';
import { hasPermission } from '../roles/permissions-of.ts';
import type { Person, School } from '../school.ts';
import { lastLogin } from '../session/last-login.ts';
import { sorlaRecord } from '../sorla/sorla-record.ts';
import { sorlaSettings } from '../sorla/sorla-settings.ts';
import {
  type CountedEvent,
  type CounterName,
  countedEvents,
  defineCounter,
  studentCounts,
} from './counters.ts';

type Day = Parameters<typeof fromDate>[0];
type Range = Partial<Record<'startDate' | 'endDate', Day | undefined>>;
type SorlaFilter = Omit<GetSorlaReportSummaryRequest, '$typeName'>;

const COUNTER_OF_TYPE = {
  [SorlaReportType.POST]: 'postCount',
  [SorlaReportType.ACTIVE_USER]: 'activeUserCount',
  [SorlaReportType.BEHAVIOR]: 'behaviorCount',
  [SorlaReportType.HALL_PASS]: 'hallPassCount',
  [SorlaReportType.ACTIVE_STUDENT]: 'activeStudentCount',
  [SorlaReportType.CHECKIN]: 'checkinCount',
} as const;

const START_OF_BUCKET: Record<GraphGroupBy, (date: Date) => Date> = {
  [GraphGroupBy.DATE]: startOfDay,
  [GraphGroupBy.WEEK]: startOfWeek,
  [GraphGroupBy.MONTH]: startOfMonth,
};

/** Only the last sign-in of a person is stored, so they count as active on that day. */
const signIns = (school: School, isCounted: (person: Person) => boolean) =>
  [...school.people.values()]
    .filter(person => !person.isArchived && isCounted(person))
    .flatMap(person => {
      const time = lastLogin(school, person);
      return time ? { time, personHash: person.hash } : [];
    });

defineCounter('activeUserCount', school => signIns(school, () => true));
defineCounter('activeStudentCount', school => signIns(school, ({ grade }) => !!grade));

const access = {
  getStatsForStudent: 'signed in',
  getSorlaStatsForPerson: [Permission.VIEW_PROFILE, Permission.SORLA_ACCOUNT_MANAGE],
  getSorlaReport: [Permission.SORLA_ACCOUNT_MANAGE],
  getSorlaReportSummary: [Permission.SORLA_ACCOUNT_MANAGE],
} as const;

/** The statistics of the dashboards and the console, which are based on the registered counters. */
export const statsCalls = platformService(SorlaManager, access, school => ({
  getStatsForStudent({ studentHash }, context) {
    const caller = callerOf(context);
    if (mayViewPagesOf(school, caller, studentHash)) {
      return studentCounts(school, school.people.get(studentHash)!);
    }
    throw new ConnectError("You may not see this person's figures", Code.PermissionDenied);
  },

  getSorlaStatsForPerson: (range, context) =>
    totals(
      ['activeUserCount', 'checkinCount', 'hallPassCount', 'pointCount', 'behaviorCount'],
      name => eventsIn([school], callerOf(context), name, range),
    ),

  getSorlaReportSummary(request, context) {
    const caller = callerOf(context);
    const schools = selectSchools(school, caller, request);
    return totals(Object.values(COUNTER_OF_TYPE), name => eventsIn(schools, caller, name, request));
  },

  getSorlaReport(request, context) {
    const caller = callerOf(context);
    const schools = selectSchools(school, caller, request);
    const events = eventsIn(schools, caller, COUNTER_OF_TYPE[request.type], request);
    const buckets = groupBy(events, ({ time }) => +START_OF_BUCKET[request.groupBy](time));
    const data = [...buckets]
      .sort(([a], [b]) => a - b)
      .map(([start, own]) => ({ timeValue: formatReportDay(new Date(start)), value: sum(own) }));
    return { data };
  },
}));

const sum = (events: readonly CountedEvent[]) =>
  events.reduce((total, { amount = 1 }) => total + amount, 0);

const totals = (names: readonly CounterName[], eventsOf: (name: CounterName) => CountedEvent[]) =>
  Object.fromEntries(names.map(name => [name, sum(eventsOf(name))]));

/** The range includes its first and last day. */
function eventsIn(schools: readonly School[], caller: Person, name: CounterName, range: Range) {
  const from = range.startDate ? +fromDate(range.startDate) : -Infinity;
  const until = range.endDate ? +endOfDay(fromDate(range.endDate)) : Infinity;
  return schools.flatMap(school => {
    const visible = new Set(visiblePeople(school, caller).map(({ hash }) => hash));
    return countedEvents(name, school).filter(
      ({ time, personHash }) =>
        +time >= from && +time <= until && (!personHash || visible.has(personHash)),
    );
  });
}

/** Super administrators can choose from the region's Sorlas. Everybody else gets their own. */
function selectSchools(current: School, caller: Person, filter: SorlaFilter): School[] {
  const { sorlaHash, state, district, partner, status, modules } = filter;
  if (!hasPermission(current, caller, Permission.SUPERADMIN)) {
    if (!sorlaHash || sorlaHash === current.hash) return [current];
    throw new ConnectError("You may not see this Sorla's figures", Code.PermissionDenied);
  }
  return current.region.schools.filter(school => {
    const record = sorlaRecord(school);
    const switchedOn = Object.entries(sorlaSettings(school).featureToggle).filter(([, on]) => on);
    return (
      (!sorlaHash || sorlaHash === school.hash) &&
      (!state || state === placeById(record.placeId)?.state) &&
      (!district || district === record.district?.name) &&
      (!partner || partner === record.partner?.name) &&
      (!status.length || status.includes(SORLA_STATUS_NUMBERS.numberOf(record.sorlaStatus))) &&
      modules.every(module => switchedOn.some(([key]) => key === module))
    );
  });
}
