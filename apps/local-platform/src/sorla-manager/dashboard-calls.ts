/*
 * Builds the dashboard, with one row of figures for each Sorla that the caller may see. The call
 * chooses among the schools of the region, and `rowOf` gathers the record, place, rostering method
 * and people of each one and counts them. Whether the caller is a super administrator decides both
 * which rows appear and what they hold, as health scores and commercial fields are added only
 * then. The figures are worked out at each call from the current state.
 */
import { subDays } from 'date-fns/subDays';
import { toDate } from '#domain/date/proto-date-converters.ts';
import { Permission } from '#domain/role/permission.ts';
import { SORLA_STATUS_NUMBERS, SORLA_TYPE_NUMBERS } from '#domain/sorla-directory/sorla-numbers.ts';
import { SorlaManager } from '#generated/services/sorla_manager';
import { callerOf } from '../caller.ts';
import { clock } from '../clock.ts';
import { placeById } from '../hosted/find-places.ts';
import { membershipLists } from '../membership-list/membership-lists.ts';
import { platformService } from '../platform-service.ts';
import { mayWorkIn } from '../region.ts';
import { hasPermission } from '../roles/permissions-of.ts';
import { activeMethod } from '../rostering/sis.ts';
import type { School } from '../school.ts';
import { smsQuota } from '../sms/send-texts.ts';
import { lastLogin } from '../session/last-login.ts';
import { districts } from '../sorla/directory.ts';
import { foundedAt, sorlaRecord } from '../sorla/sorla-record.ts';
import { getSetting, sorlaSettings } from '../sorla/sorla-settings.ts';
import { isDormant } from '../stats/dormant-events.ts';
import { userLists } from '../user-lists/user-lists.ts';
import { healthCounts, healthScores } from './health-stats.ts';

const access = { getSorlaDashboard2: [Permission.VIEW_SORLA_DASHBOARD] } as const;

/** Staff are calculated as the total without students, so these roles are left out of the total. */
const UNCOUNTED_ROLES: readonly string[] = ['PARENT', 'KIOSK', 'SUPERADMIN'];

export const dashboardCalls = platformService(SorlaManager, access, current => ({
  getSorlaDashboard2(_, context) {
    const caller = callerOf(context);
    // This right is judged in the Sorla that the caller has open, and then covers the whole
    // region. For everyone else, `isManaged` judges each school by the person's record there.
    const isSuperAdmin = hasPermission(current, caller, Permission.SUPERADMIN);
    // The order matters: the assertion that the person exists relies on `mayWorkIn` having ruled
    // out the schools to which the caller doesn't belong.
    const isManaged = (school: School) =>
      mayWorkIn(school, caller.hash) &&
      hasPermission(school, school.people.get(caller.hash)!, Permission.VIEW_SORLA_DASHBOARD);
    const schools = current.region.schools.filter(school => isSuperAdmin || isManaged(school));
    return { sorla: schools.map(school => rowOf(school, isSuperAdmin)) };
  },
}));

function rowOf(school: School, isSuperAdmin: boolean) {
  const record = sorlaRecord(school);
  const place = placeById(record.placeId);
  const sis = activeMethod(school);
  // Archived people and uncounted roles are dropped before anything is counted, so that the
  // totals, registrations, students and logins below rest on the same list.
  const people = [...school.people.values()].filter(
    ({ isArchived, role }) => !isArchived && !UNCOUNTED_ROLES.includes(role),
  );
  const registered = people.filter(({ isRegistered }) => isRegistered);
  // Registered people without a known login add nothing to the list, so they count as inactive in
  // every period.
  const logins = registered.flatMap(person => lastLogin(school, person) ?? []);
  // The periods reach back from this moment, not from midnight, and they overlap. Somebody who
  // last logged in three days ago counts in the weekly and monthly figures, but not in the daily
  // one.
  const activeWithin = (days: number) => {
    const since = subDays(clock.now(), days);
    return logins.filter(time => time > since).length;
  };
  // A person counts as a student by having a grade, not by role. Registered students are a part of
  // them: with 200 students, of whom 150 are registered, the row shows 50 as unregistered.
  const students = people.filter(({ grade }) => grade).length;
  const registeredStudents = registered.filter(({ grade }) => grade).length;
  const monthlyActive = activeWithin(30);

  const counts = healthCounts(school, students);
  const headcount = { students, registeredStudents, total: people.length, monthlyActive };
  // Other callers get an empty list, so their health entries hold only the plain counts.
  const scores = isSuperAdmin ? healthScores(counts, { ...headcount, isSynced: !!sis }) : [];
  return {
    hash: school.hash,
    name: record.name,
    imageUrl: record.imageUrl,
    city: place?.city ?? '',
    state: place?.state ?? '',
    district: record.district?.name ?? '',
    districtId: record.district?.id ?? 0,
    type: SORLA_TYPE_NUMBERS.numberOf(record.sorlaType),
    status: SORLA_STATUS_NUMBERS.numberOf(record.sorlaStatus),
    createdAt: toDate(foundedAt(school)),
    stickerCount: [...membershipLists(school).values()].filter(
      ({ listType }) => listType === 'STICKER',
    ).length,
    totalCount: people.length,
    registeredCount: registered.length,
    registeredStudents,
    unregisteredStudents: students - registeredStudents,
    dailyActiveCount: activeWithin(1),
    weeklyActiveCount: activeWithin(7),
    monthlyActiveCount: monthlyActive,
    featureToggle: sorlaSettings(school).featureToggle,
    sisType: sis?.sisType ?? '',
    rostering: sis?.rosteringMethod ?? '',
    sisActive: !!sis,
    sisListActive: !!sis?.classListRostering,
    sisListCount: isDormant(school)
      ? 0
      : userLists(school).filter(({ sourcedId }) => sourcedId).length,
    bellScheduleEnabled: getSetting(school, 'BELL_SCHEDULE_ENABLE'),
    bellScheduleStaffAndStudentsEnabled: getSetting(
      school,
      'BELL_SCHEDULE_ENABLE_FOR_TEACHERS_STUDENTS',
    ),
    healthScoreStatsEntries: [
      ...Object.entries(counts).map(([key, value]) => ({
        key,
        value: { case: 'intValue' as const, value },
      })),
      ...scores.map(({ key, ...value }) => ({
        key,
        value: { case: 'scoreValue' as const, value },
      })),
    ],
    ...(isSuperAdmin && commercialFields(school)),
  };
}

/**
 * Figures for super administrators only. For others, `rowOf` spreads `false`, which adds no
 * fields. Since the last texts may exceed the quota, the remainder stops at 0: with 20,010 sent of
 * 20,000 it is 0 and not -10.
 */
function commercialFields(school: School) {
  const { partner, district, hubSpotId } = sorlaRecord(school);
  const { currentSendCount, maxSendCount } = smsQuota(school);
  return {
    partner: partner?.name ?? '',
    hubSpotId,
    districtHubspotId: districts(school.region).byId.get(district?.id ?? 0)?.hubspotId ?? '',
    smsCount: currentSendCount,
    smsRemaining: { value: Math.max(0, maxSendCount - currentSendCount) },
  };
}
