/*
 * Lets staff place students in flex time activities, and lets them check a placement beforehand.
 * Each call turns the sent hashes into people, has judgePlacement give a verdict on each of them
 * for an instance, and sorts them by the outcome. The assigning calls then pass those without
 * objections to placePeople, while the validation only reports. A student who cannot be placed
 * becomes an error entry in the response and does not stop the others.
 */
import { isFlexTimeAdmin, isOpenToTeachers } from '#domain/flex-time/flex-time-rights.ts';
import type { RestrictionCode } from '#domain/restriction/restriction-error.ts';
import { Permission } from '#domain/role/permission.ts';
import { ExistingRegistrationType } from '#generated/flex_time_activity';
import { FlexTimeActivity } from '#generated/services/flex_time_activity';
import { RegistrationManager } from '#generated/services/registration_manager';
import { callerOf } from '../caller.ts';
import { clock } from '../clock.ts';
import { displayNameOf } from '../people/person-view.ts';
import { presentPeople } from '../people/present-people.ts';
import { platformService } from '../platform-service.ts';
import type { Person } from '../school.ts';
import { userLists } from '../user-lists/user-lists.ts';
import { type StoredInstance, flexStore, require } from './flex-store.ts';
import { flexActorOf, flexViews } from './flex-views.ts';
import { judgePlacement, objectionsTo, toRestrictionErrors } from './judge-placement.ts';
import { placePeople } from './place-people.ts';
import { findInstance, registrationView, requireOpen } from './registration-rules.ts';

const access = {
  // The right depends on the activity and its period.
  assign: 'signed in',
  registerToHomeroom: [Permission.FLEX_TIME_MANAGE, Permission.FLEXTIME_MANAGE_OWN_ACTIVITY],
} as const;

/** The calls with which staff register students. */
export const assignmentCalls = platformService(RegistrationManager, access, school => ({
  assign({ personHash, id, canUnregister, bypassRestrictions }, context) {
    const caller = callerOf(context);
    const instance = findInstance(school, id.value);
    // Checked once for the whole call, before any student is looked at. A closed activity
    // therefore fails the call instead of giving an error for each student.
    requireOpen(school, caller, instance);
    const actor = flexActorOf(school, caller);
    const { people, gone } = presentPeople(school, caller, personHash);
    // A verdict says what stands against a placement. objectionsTo reduces it to what still counts
    // for this actor and the wish to bypass restrictions.
    const judged = judgePlacement(school, instance, people).map(verdict => ({
      person: verdict.person,
      objections: objectionsTo(verdict, actor, bypassRestrictions),
    }));
    const refused = judged.flatMap(({ person, objections }) =>
      toRestrictionErrors(person, objections),
    );
    // One objection is enough to keep a student out. Accepted and refused students never overlap,
    // since both lists are drawn from the same objections.
    const accepted = judged.flatMap(({ person, objections }) => (objections.length ? [] : person));
    // The last argument is the opposite of the request: canUnregister true is passed on as false,
    // which is also what registerToHomeroom passes.
    const placed = placePeople(school, instance, accepted, actor, !canUnregister);
    const views = flexViews(school);
    // The call succeeds even if some or all students were refused, so clients have to read the
    // errors as well.
    return {
      registration: placed.map(one => registrationView(one, school, views)),
      error: [...refused, ...gone],
    };
  },

  // Sends each student to the activity that the owner of their homeroom offers in the period. The
  // path goes from the student to the homeroom list, to its creator and to that teacher's
  // instance.
  registerToHomeroom({ personHash, id }, context) {
    const caller = callerOf(context);
    const actor = flexActorOf(school, caller);
    const { activities, instances, periods } = flexStore(school);
    const period = require(periods, id.value ?? 0, 'period');
    // Teachers also send the students of colleagues to their homerooms.
    const isOpen = isFlexTimeAdmin(actor) || isOpenToTeachers(period, clock.now());
    const homerooms = userLists(school).filter(({ isHomeroom, active }) => isHomeroom && active);
    // Maps each student to the creator of their homeroom. For a student in two active homerooms,
    // the later list wins, because a Map keeps the last value of a key.
    const ownerOf = new Map(
      homerooms.flatMap(list => list.memberHashes.map(hash => [hash, list.creatorHash] as const)),
    );
    // Maps each teacher to their instance in this period. If a teacher has several, the last one
    // is used.
    const instanceOf = new Map(
      [...instances.values()]
        .filter(({ periodId }) => periodId === period.id)
        .map(one => [activities.get(one.activityId)!.createdByPerson?.hash, one]),
    );

    // Students are collected by instance first, so that those who go to the same activity are
    // judged together.
    const studentsIn = new Map<StoredInstance, Person[]>();
    const refused: { person: Person; code: RestrictionCode }[] = [];
    const { people, gone } = presentPeople(school, caller, personHash);
    for (const person of people) {
      // Undefined if the student has no homeroom, or if its owner offers nothing in this period.
      // Both give the same error.
      const instance = instanceOf.get(ownerOf.get(person.hash) ?? '');
      // A missing homeroom is reported first, even when registration is closed as well.
      if (!instance) refused.push({ person, code: 'NO_HOMEROOM' });
      else if (!isOpen) refused.push({ person, code: 'REGISTRATION_CLOSED' });
      else studentsIn.set(instance, [...(studentsIn.get(instance) ?? []), person]);
    }

    const error = [
      ...gone,
      ...refused.flatMap(({ person, code }) => toRestrictionErrors(person, [{ code }])),
    ];
    let registeredCount = 0;
    // Each group is placed before the next one is judged.
    for (const [instance, students] of studentsIn) {
      const accepted: Person[] = [];
      for (const verdict of judgePlacement(school, instance, students)) {
        // There is no way to bypass restrictions here, unlike in assign.
        const objections = objectionsTo(verdict, actor, false);
        if (objections.length) error.push(...toRestrictionErrors(verdict.person, objections));
        else accepted.push(verdict.person);
      }
      // Counts the registrations that were really made, not the students who were sent.
      registeredCount += placePeople(school, instance, accepted, actor, false).length;
    }
    return { registeredCount, error };
  },
}));

/**
 * A dry run of assign: it opens the same instance, judges the same people and stores nothing.
 */
export const validationCalls = platformService(
  FlexTimeActivity,
  { validateAssignment: 'signed in' },
  school => ({
    validateAssignment({ activityId, personHashes }, context) {
      const caller = callerOf(context);
      const { activities, instances } = flexStore(school);
      const instance = findInstance(school, activityId);
      requireOpen(school, caller, instance);
      const { people, gone } = presentPeople(school, caller, personHashes);
      const verdicts = judgePlacement(school, instance, people);
      // The default covers registrations without a known registerer and activities without a
      // teacher. Unknown people get an empty name, as the response needs a string.
      const nameOf = (hash = '') => {
        const person = school.people.get(hash);
        return person ? displayNameOf(person) : '';
      };
      // A student with a place elsewhere is not a success, even without refusals. Someone with
      // both appears under the errors and under the existing registrations. The refusals are
      // listed as judged, without being narrowed for the caller by objectionsTo.
      return {
        success: verdicts.flatMap(({ person, elsewhere, refusals }) =>
          elsewhere || refusals.length ? [] : person.hash,
        ),
        restrictionError: [
          ...verdicts.flatMap(({ person, refusals }) => toRestrictionErrors(person, refusals)),
          ...gone,
        ],
        existingRegistration: verdicts.flatMap(({ person, elsewhere }) => {
          // This concerns the place the student already has in this period, so the names and the
          // location below belong to that other activity.
          if (!elsewhere) return [];
          const { ASSIGNMENT, REGISTRATION } = ExistingRegistrationType;
          const activity = activities.get(instances.get(elsewhere.instanceId)!.activityId)!;
          return {
            type: elsewhere.cannotUnregister ? ASSIGNMENT : REGISTRATION,
            registeredBy: nameOf(elsewhere.byHash),
            studentHash: person.hash,
            studentName: displayNameOf(person),
            activityTeacherName: nameOf(activity.createdByPerson?.hash),
            activityName: activity.name,
            activityLocation: activity.location,
          };
        }),
      };
    },
  }),
);
