/*
 * Answers the calls that list, read, save, archive and delete the flex time activities of one
 * school. A save runs through validation, the rights check, the choice of the teacher and the
 * check of the lists, and only then writes to the shared store and renews the check-in reasons of
 * the activity. Archiving and deleting share one path that refuses activities which are still
 * planned. Neither removes a record: they add the ID to a set, so lookups from older instances
 * still find the activity.
 */
import { create } from '@bufbuild/protobuf';
import { Code, ConnectError } from '@connectrpc/connect';
import { canEditActivity, isFlexTimeAdmin } from '#domain/flex-time/flex-time-rights.ts';
import { hasPeriodEnded } from '#domain/flex-time/flex-period.ts';
import { isPointAmount } from '#domain/points/point-amount.ts';
import { Permission } from '#domain/role/permission.ts';
import { type FlexTimeActivity, FlexTimeActivitySchema } from '#generated/flex_time';
import { FlexTimeManager } from '#generated/services/flex_time_manager';
import { ensureValid } from '../behaviors/catalogue.ts';
import { callerOf } from '../caller.ts';
import { clock } from '../clock.ts';
import { imageInfoOf } from '../file-upload/image-info-of.ts';
import { visiblePerson } from '../people/visible-people.ts';
import { platformService } from '../platform-service.ts';
import { reportPerson } from '../reports/report-person.ts';
import { requireRight } from '../roles/actor-of.ts';
import type { Person } from '../school.ts';
import { ACTIVITY_TYPES } from './activity-types.ts';
import { requireOwnLists } from './activity-lists.ts';
import { saveActivityReason } from './activity-reason.ts';
import { flexStore, require } from './flex-store.ts';
import { activityView, flexActorOf } from './flex-views.ts';

const managers = [Permission.FLEX_TIME_MANAGE, Permission.FLEXTIME_MANAGE_OWN_ACTIVITY] as const;
const staff = [...managers, Permission.FLEX_TIME_VIEW_REPORTS, Permission.VIEW_PROFILE] as const;
/**
 * These permissions only open the call. Whether the caller may change this very activity is
 * decided in save and retire.
 */
const access = {
  // Scheduled reports can be filtered by activities.
  listFlexTimeActivities: [...staff, Permission.SCHEDULED_REPORTS_MANAGE],
  getFlexTimeActivity: staff,
  getFlexTimeActivityTypes: staff,
  upsertFlexTimeActivity: managers,
  deleteFlexTimeActivity: managers,
  archiveFlexTimeActivity: managers,
} as const;

export const activityCalls = platformService(FlexTimeManager, access, school => {
  const store = flexStore(school);
  const { activities, archivedIds, deletedIds } = store;

  // Deleted activities are still in the map, so the map lookup alone would return them. Archived
  // ones are found as usual.
  function find(id: number): FlexTimeActivity {
    const activity = require(activities, id, 'activity');
    if (deletedIds.has(id)) throw new ConnectError('There is no such activity', Code.NotFound);
    return activity;
  }

  /** An activity of another school keeps its teacher, or its students would lose their place. */
  function chosenTeacher(caller: Person, hash: string, before?: FlexTimeActivity) {
    const current = school.people.get(before?.createdByPerson?.hash ?? '');
    // With no current teacher, as for a new activity, or with one whom the caller can see, any
    // person visible to the caller can be chosen.
    if (!current || visiblePerson(school, caller, current.hash)) {
      return visiblePerson(school, caller, hash);
    }
    // The caller cannot see the current teacher here, so the lookup above would not find them.
    // Sending the same hash again is accepted, which lets the other fields be edited.
    if (hash === current.hash) return current;
    throw new ConnectError('The teacher belongs to another school', Code.FailedPrecondition);
  }

  function save(sent: FlexTimeActivity | undefined, caller: Person): FlexTimeActivity {
    // A name of nothing but spaces is trimmed to an empty one and refused by the next line.
    const name = sent?.name.trim();
    ensureValid(sent && name, 'An activity needs a name');
    ensureValid(sent.registrationLimit >= 0, 'An activity cannot have fewer than 0 seats');
    // Zero points skip the amount check, as an activity need not give any.
    ensureValid(!sent.points || isPointAmount(sent.points), 'These points cannot be given');
    if (sent.asset.case === 'imagePath') imageInfoOf(school, sent.asset.value);

    // An ID of 0 stands for a new activity. Any other ID must exist, so callers cannot pick the ID
    // of a new activity themselves.
    const before = sent.id ? find(sent.id) : undefined;
    const actor = flexActorOf(school, caller);
    // The right is judged by the stored activity, not by the sent one. Otherwise a caller could
    // name themselves as the teacher in the request and so gain the right to edit.
    requireRight(!before || canEditActivity(actor, activityView(school, before)));
    // Teachers can only edit their own activities. Administrators can choose the teacher.
    const teacherHash = isFlexTimeAdmin(actor) ? sent.createdByPerson?.hash : caller.hash;
    const teacher = chosenTeacher(caller, teacherHash ?? '', before);
    ensureValid(teacher, 'An activity needs a teacher');

    // Without $typeName, create builds a new message from the fields instead of returning an
    // object that already counts as one. The restriction is taken out because it is rebuilt below.
    const { $typeName, restriction, ...fields } = sent;
    // True if there is no restriction, if it names no list, or if the list itself was sent along.
    const hasList = !restriction?.membershipListId || restriction.membershipList;
    // Only a new activity has to bring the list. For an existing one, before is set and the check
    // passes whatever hasList says.
    ensureValid(before ?? hasList, 'A restriction to people needs their list');
    // If the list check below throws, the new number is used up all the same and leaves a gap.
    const id = before?.id ?? ++store.lastId;
    // The values after the spread win over those sent, so the school, the creator and the IDs
    // cannot be set by the client. The restriction shares the ID of its activity: activity 42 gets
    // restriction 42, or restrictionId 0 without one. The list itself is not stored, only its ID.
    const activity = create(FlexTimeActivitySchema, {
      ...fields,
      id,
      restriction: restriction && { ...restriction, id, membershipList: undefined },
      restrictionId: restriction ? id : 0,
      name,
      sorlaId: school.id,
      createdBy: reportPerson(school, teacher).id,
      createdByPerson: { hash: teacher.hash },
    });
    // This must come before the activity is stored, so that a refused save leaves the old version
    // in place.
    requireOwnLists(school, caller, activity);
    activities.set(activity.id, activity);
    // Each instance has a check-in reason with its own copy of the name, points and options.
    // Without this loop, check-ins would go on using the old values.
    for (const { activityId, checkinReasonId } of store.instances.values()) {
      if (activityId === activity.id) saveActivityReason(school, checkinReasonId, activity);
    }
    return activity;
  }

  /** Past periods keep the activity. */
  function retire(id: number, caller: Person): FlexTimeActivity {
    const activity = find(id);
    requireRight(canEditActivity(flexActorOf(school, caller), activityView(school, activity)));
    // A period that is running now also counts, because it has not ended. An activity whose last
    // period ended yesterday can be retired.
    const isPlanned = [...store.instances.values()].some(
      ({ activityId, periodId }) =>
        activityId === id && !hasPeriodEnded(store.periods.get(periodId)!, clock.now()),
    );
    if (isPlanned) {
      const reason = 'This activity is part of a coming period';
      throw new ConnectError(reason, Code.FailedPrecondition);
    }
    // Adding an ID twice changes nothing, so an archived activity can be archived again or deleted
    // later.
    archivedIds.add(id);
    return activity;
  }

  return {
    // Deleted activities are left out in every case, archived ones unless they are asked for.
    // Without a personHash, the activities of all teachers are returned.
    listFlexTimeActivities: ({ personHash, includeArchived }) => ({
      flexTimeActivities: [...activities.values()]
        .filter(({ id }) => !deletedIds.has(id) && (includeArchived || !archivedIds.has(id)))
        .filter(one => !personHash || one.createdByPerson?.hash === personHash)
        .map(one => activityView(school, one)),
    }),

    getFlexTimeActivity: ({ id }) => activityView(school, find(id)),

    upsertFlexTimeActivity: ({ flexTimeActivity }, context) =>
      activityView(school, save(flexTimeActivity, callerOf(context))),

    archiveFlexTimeActivity: ({ id }, context) => ({
      flexTimeActivity: activityView(school, retire(id, callerOf(context))),
    }),

    // Deletion needs the same right and meets the same refusal as archiving. If retire throws, the
    // ID is not marked as deleted.
    deleteFlexTimeActivity({ id }, context) {
      retire(id, callerOf(context));
      deletedIds.add(id);
      return {};
    },

    getFlexTimeActivityTypes: () => ({ activityTypes: ACTIVITY_TYPES }),
  };
});
