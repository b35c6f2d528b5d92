/*
 * Answers the calls that list, store, copy and remove periods. New, changed and copied periods all
 * pass through toStored, which validates what was sent before it writes the period. viewOf then
 * reads the store again, so the answer shows the state after the change. Copying creates the
 * period first, then its instances and their registrations. Removing cancels the instances first
 * and drops the period and its registrations after that.
 */
import { create } from '@bufbuild/protobuf';
import { startOfMinute } from 'date-fns/startOfMinute';
import { periodEnd, periodStart } from '#domain/flex-time/flex-period.ts';
import { Permission } from '#domain/role/permission.ts';
import {
  type FlexTimePeriod,
  FlexTimePeriodSchema,
  type UpsertFlexTimePeriodRequest,
} from '#generated/flex_time';
import { FlexTimeManager } from '#generated/services/flex_time_manager';
import { ensureValid } from '../behaviors/catalogue.ts';
import { callerOf } from '../caller.ts';
import { clock } from '../clock.ts';
import { groupBy } from '../lists/group-by.ts';
import { isVisibleTo } from '../people/visible-people.ts';
import { platformService } from '../platform-service.ts';
import type { Person } from '../school.ts';
import { copyRegistrations } from './copy-registrations.ts';
import { flexStore, registrationsIn, require } from './flex-store.ts';
import { flexViews } from './flex-views.ts';
import { checkRegistrations } from './follow-students.ts';
import { cancelInstance, concerns, offerActivity, periodsIn } from './instances.ts';
import { requireOwnStudents } from './own-students.ts';

const administrators = [Permission.FLEX_TIME_MANAGE] as const;
const access = {
  listFlexTimePeriods: 'signed in',
  listMinimalFlexTimePeriods: 'signed in',
  getFlexTimePeriod: 'signed in',
  upsertFlexTimePeriod: administrators,
  cloneFlexTimePeriod: administrators,
  deleteFlexTimePeriod: administrators,
} as const;

/**
 * Two digits each, on a 24-hour clock and with seconds: 08:30:00 passes, while 8:30:00 and
 * 24:00:00 don't.
 */
const TIME = /^([01]\d|2[0-3]):[0-5]\d:[0-5]\d$/;

export const periodCalls = platformService(FlexTimeManager, access, school => {
  const store = flexStore(school);

  // Without `before` the period gets a new id, even if the sent one carries an id. `clone` depends
  // on this. The id is drawn and the period written only after all checks have passed.
  function toStored(
    caller: Person,
    sent: FlexTimePeriod | undefined,
    before?: FlexTimePeriod,
  ): FlexTimePeriod {
    const title = sent?.title.trim();
    ensureValid(sent && title, 'A period needs a title');
    const hasTimes = sent.date && TIME.test(sent.startTime) && TIME.test(sent.endTime);
    ensureValid(hasTimes, 'A period needs a date, a start and an end');
    ensureValid(periodStart(sent) < periodEnd(sent), 'End time must be after the start time');
    // The times are compared as numbers, because two Date objects for the same moment are still
    // unequal.
    const isNewStart = !before || +periodStart(before) !== +periodStart(sent);
    // Only a new start has to lie ahead, so the title of a past period can still be changed.
    // Rounding down to the minute allows a period that starts right now: at 10:15:40, a start of
    // 10:15:00 is accepted and 10:14:00 is not.
    const isTooEarly = isNewStart && periodStart(sent) < startOfMinute(clock.now());
    ensureValid(!isTooEarly, 'Date/time is in the past');
    // Moving the start or the end affects everybody who is registered. Other changes, such as a
    // new title, skip this check.
    if (before && (isNewStart || +periodEnd(before) !== +periodEnd(sent))) {
      requireOwnStudents(school, caller, registrationsIn(school, before.id).values());
    }
    const id = before?.id ?? ++store.lastId;
    const { $typeName, ...sentFields } = sent;
    // These fields override whatever was sent. Instances and counts live elsewhere in the store,
    // and `flexViews` fills them in for each answer.
    const fields = {
      ...sentFields,
      id,
      title,
      sorlaId: school.id,
      activityInstances: [],
      totalSpaces: 0,
    };
    const period = create(FlexTimePeriodSchema, fields);
    store.periods.set(id, period);
    // Only a new start triggers this. Moving just the end leaves the registrations as they are.
    if (before && isNewStart) checkRegistrations(school, id);
    return period;
  }

  const viewOf = (id: number) =>
    flexViews(school).periodWith(
      id,
      [...store.instances.values()].filter(({ periodId }) => periodId === id),
    );

  function clone(
    { flexTimePeriod, cloneRegistered, cloneAssigned }: UpsertFlexTimePeriodRequest,
    caller: Person,
  ) {
    // The sent period carries the id of its source along with the new title and times. The source
    // has to be found before anything is written.
    const source = require(store.periods, flexTimePeriod?.id ?? 0, 'period');
    const period = toStored(caller, flexTimePeriod);
    for (const from of [...store.instances.values()]) {
      if (from.periodId !== source.id || store.archivedIds.has(from.activityId)) continue;
      // `offerActivity` ignores the old id and check-in reason id and makes new ones, while
      // `createdBy` is carried over.
      const to = offerActivity(school, { ...from, periodId: period.id });
      // The two options are independent: assigned registrations follow `cloneAssigned`, and the
      // others follow `cloneRegistered`.
      copyRegistrations(school, { from, to, byHash: caller.hash }, ({ cannotUnregister }) =>
        cannotUnregister ? cloneAssigned : cloneRegistered,
      );
    }
    return viewOf(period.id);
  }

  return {
    listFlexTimePeriods(request, context) {
      const { fetchOnlyMyActivities, includeAbsentees, personHash } = request;
      const caller = callerOf(context);
      // With both options set, an instance is wanted if it concerns either person. If nothing
      // remains after the filter, `concerns` accepts every instance.
      const wanted = [personHash, fetchOnlyMyActivities ? caller.hash : ''].filter(Boolean);
      const isWanted = concerns(school, caller, wanted);
      // The figures open reports, which contain only these students.
      const views = flexViews(school, isVisibleTo(school, caller));
      const byPeriod = groupBy([...store.instances.values()], ({ periodId }) => periodId);
      const flexTimePeriods = periodsIn(school, request).map(({ id }) => {
        const period = views.periodWith(id, (byPeriod.get(id) ?? []).filter(isWanted));
        // Absentees are reported only on request. The instances were made for this answer, so
        // setting them to 0 doesn't touch the store.
        for (const one of includeAbsentees ? [] : period.activityInstances) one.absentees = 0;
        return period;
      });
      return { flexTimePeriods };
    },

    // Leaves out the instances and `totalSpaces`, which are only placeholders in the store, and so
    // needs no counting.
    listMinimalFlexTimePeriods: request => ({
      flexTimePeriods: periodsIn(school, request).map(
        ({ $typeName, activityInstances, totalSpaces, sorlaId, ...period }) => period,
      ),
    }),

    getFlexTimePeriod: ({ id }) => viewOf(require(store.periods, id, 'period').id),

    upsertFlexTimePeriod({ flexTimePeriod }, context) {
      // A missing id or 0 creates a period. Any other id has to exist.
      const id = flexTimePeriod?.id;
      const before = id ? require(store.periods, id, 'period') : undefined;
      return viewOf(toStored(callerOf(context), flexTimePeriod, before).id);
    },

    cloneFlexTimePeriod: (request, context) => clone(request, callerOf(context)),

    deleteFlexTimePeriod({ id }, context) {
      const caller = callerOf(context);
      require(store.periods, id, 'period');
      // Checked for the whole period before the first instance is cancelled, so a refusal leaves
      // everything in place.
      requireOwnStudents(school, caller, registrationsIn(school, id).values());
      for (const instance of [...store.instances.values()]) {
        if (instance.periodId === id) cancelInstance(school, instance, caller.hash);
      }
      store.periods.delete(id);
      store.registrations.delete(id);
      return {};
    },
  };
});
