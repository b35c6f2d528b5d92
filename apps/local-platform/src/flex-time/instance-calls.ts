/*
 * Answers the calls that list, store and remove activity instances, which place an activity in a
 * period. Listing narrows the stored instances by period, activity, person and what the caller is
 * offered, and converts the rest with one flexViews. Storing first runs check on everything that
 * was sent, so one invalid instance stops the call before any instance is written. Changing the
 * activity of an instance and removing the instance share the rule in requireRemovable. New and
 * removed instances go through offerActivity and cancelInstance, which also create and delete the
 * check-in reason.
 */
import { Code, ConnectError } from '@connectrpc/connect';
import {
  canEditActivityInstance,
  canOfferActivity,
  isFlexTimeAdmin,
} from '#domain/flex-time/flex-time-rights.ts';
import { hasPeriodEnded, isPeriodInProgress } from '#domain/flex-time/flex-period.ts';
import { Permission } from '#domain/role/permission.ts';
import type { FlexTimeActivityInstance } from '#generated/flex_time';
import { FlexTimeManager } from '#generated/services/flex_time_manager';
import { ensureValid } from '../behaviors/catalogue.ts';
import { isStudent } from '../checkin/checkins.ts';
import { callerOf } from '../caller.ts';
import { clock } from '../clock.ts';
import { platformService } from '../platform-service.ts';
import { reportPerson } from '../reports/report-person.ts';
import { requireRight } from '../roles/actor-of.ts';
import type { Person } from '../school.ts';
import { saveActivityReason } from './activity-reason.ts';
import {
  type StoredInstance,
  flexStore,
  registrationsFor,
  registrationsIn,
  require,
} from './flex-store.ts';
import { flexActorOf, flexViews, offerOf } from './flex-views.ts';
import { cancelInstance, concerns, offerActivity, periodsIn } from './instances.ts';
import { isOpenTo, requireOwnStudents } from './own-students.ts';

const managers = [Permission.FLEX_TIME_MANAGE, Permission.FLEXTIME_MANAGE_OWN_ACTIVITY] as const;
const access = {
  listFlexTimeActivityInstances: 'signed in',
  upsertFlexTimeActivityInstance: managers,
  deleteFlexTimeActivityInstance: managers,
} as const;

export const instanceCalls = platformService(FlexTimeManager, access, school => {
  const store = flexStore(school);

  /** Teachers can remove their own activity from a period, whoever is registered. */
  function requireRemovable(instance: StoredInstance, caller: Person) {
    // For administrators, one registered student whom they may not see is enough to refuse the
    // removal.
    if (isFlexTimeAdmin(flexActorOf(school, caller))) {
      requireOwnStudents(school, caller, registrationsFor(school, instance));
    }
  }

  /** Validates one of the sent instances. They are stored only after all of them were validated. */
  function check(sent: FlexTimeActivityInstance, caller: Person) {
    const actor = flexActorOf(school, caller);
    // An id of 0 stands for a new instance. For a stored one, `before` is the very object in the
    // map, which the search for duplicates below relies on.
    const before = sent.id ? require(store.instances, sent.id, 'activity') : undefined;
    // A stored instance stays in its period. A different `periodId` in the request has no effect.
    const periodId = before?.periodId ?? sent.periodId;
    const period = require(store.periods, periodId, 'period');
    const activity = require(store.activities, sent.activityId, 'activity');
    // A change needs two rights: to offer the activity that was sent, and to edit the instance
    // with the activity that it has now.
    requireRight(
      canOfferActivity(actor, { activity, period }) &&
        (!before || canEditActivityInstance(actor, offerOf(school, before))),
    );
    // The end of the period only stops new instances. An existing one passes this check at any
    // time.
    ensureValid(before ?? !hasPeriodEnded(period, clock.now()), 'This period has ended');
    ensureValid(!store.archivedIds.has(activity.id), 'This activity is archived');
    // The comparison with `before` is by identity, so saving an instance again with the same
    // activity doesn't count as a duplicate of itself.
    const isTwice = [...store.instances.values()].some(
      one => one.periodId === periodId && one.activityId === activity.id && one !== before,
    );
    if (isTwice) {
      throw new ConnectError('This activity is already in the period', Code.AlreadyExists);
    }
    // A different activity takes the old one away from everybody who is registered, so the rule
    // for removals applies. Saving with the same activity skips it.
    if (before && before.activityId !== activity.id) requireRemovable(before, caller);
    // The first creator stays when somebody else edits the instance.
    const createdBy = before?.createdBy ?? reportPerson(school, caller).id;
    return { before, fields: { activityId: activity.id, periodId, createdBy } };
  }

  /** Students receive the activities that are open to them, and their own registrations. */
  function offeredTo(caller: Person) {
    if (!isStudent(caller)) return () => true;
    // Computed once for each call, so that the teachers of an activity aren't looked up again for
    // every instance of it.
    const open = new Set(
      [...store.activities.values()]
        .filter(one => isOpenTo(school, one)(caller))
        .map(one => one.id),
    );
    // Registrations are kept by period and person, so a student has at most one in a period. Its
    // instance id tells whether it is this one.
    return ({ id, activityId, periodId }: StoredInstance) =>
      open.has(activityId) || registrationsIn(school, periodId).get(caller.hash)?.instanceId === id;
  }

  return {
    listFlexTimeActivityInstances(request, context) {
      const { periodId, currentPeriod, personHashes, activityTemplateId } = request;
      const caller = callerOf(context);
      const isWanted = concerns(school, caller, personHashes);
      const isOffered = offeredTo(caller);
      const now = clock.now();
      const periods = periodsIn(school, request)
        .filter(({ id }) => !periodId || id === periodId)
        .filter(period => !currentPeriod || isPeriodInProgress(period, now));
      // Serves both as the filter and as the sort key. If period 9 starts before period 4, the map
      // is 9 → 0 and 4 → 1, and the instances of period 9 come first. Within a period they keep
      // the order of the store.
      const order = new Map(periods.map(({ id }, index) => [id, index]));
      const found = [...store.instances.values()]
        .filter(one => order.has(one.periodId))
        .filter(one => !activityTemplateId || one.activityId === activityTemplateId)
        .filter(isWanted)
        .filter(isOffered)
        .sort((a, b) => order.get(a.periodId)! - order.get(b.periodId)!);
      // `flexViews` is called once, before `map` starts, so all instances share its caches.
      return { flexTimeActivityInstances: found.map(flexViews(school).instanceView) };
    },

    upsertFlexTimeActivityInstance({ flexTimeActivityInstances: sent }, context) {
      const checked = sent.map(one => check(one, callerOf(context)));
      const stored = checked.map(({ before, fields }) => {
        if (!before) return offerActivity(school, fields);
        // The id and the check-in reason id come from `before`, so registrations that refer to the
        // instance stay valid. The reason is then saved again for the activity, which may be a
        // different one.
        const instance = { ...before, ...fields };
        store.instances.set(instance.id, instance);
        const activity = store.activities.get(instance.activityId)!;
        saveActivityReason(school, instance.checkinReasonId, activity);
        return instance;
      });
      return { flexTimeActivityInstances: stored };
    },

    deleteFlexTimeActivityInstance({ id }, context) {
      const caller = callerOf(context);
      const instance = require(store.instances, id, 'activity');
      // The right comes first, so a caller without it gets that refusal and not the one about
      // students of other schools.
      requireRight(canOfferActivity(flexActorOf(school, caller), offerOf(school, instance)));
      requireRemovable(instance, caller);
      cancelInstance(school, instance, caller.hash);
      return {};
    },
  };
});
