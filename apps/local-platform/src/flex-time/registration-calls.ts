/*
 * Answers the calls with which students register for a flex activity or leave it, and with which
 * staff look up and remove registrations. A call first settles who is asking and what they may do,
 * then reads the store through `registrationsIn` or `registrationsFor`. Changes go through
 * `placePeople` and `removePeople`, which also deal with check-ins and notifications. Students
 * acting for themselves are judged by `selfServiceRefusal` and other removals by `requireOpen`,
 * while archiving depends on its permission and on whom the caller can see.
 */
import { Code, ConnectError } from '@connectrpc/connect';
import { toDateTime } from '#domain/date/proto-date-converters.ts';
import { isFlexTimeRegistrant } from '#domain/flex-time/flex-time-rights.ts';
import { Permission } from '#domain/role/permission.ts';
import { FlexTimeManager } from '#generated/services/flex_time_manager';
import { RegistrationManager } from '#generated/services/registration_manager';
import { callerOf } from '../caller.ts';
import { clock } from '../clock.ts';
import { personFields } from '../people/person-view.ts';
import { presentPeople } from '../people/present-people.ts';
import { mayViewPagesOf, visiblePerson } from '../people/visible-people.ts';
import { platformService } from '../platform-service.ts';
import { requireRight } from '../roles/actor-of.ts';
import { attendanceOf } from './attendance.ts';
import { flexStore, registrationsFor, registrationsIn } from './flex-store.ts';
import { flexActorOf, flexViews } from './flex-views.ts';
import { periodsIn } from './instances.ts';
import { judgePlacement, toRestrictionErrors } from './judge-placement.ts';
import { placePeople, removePeople } from './place-people.ts';
import {
  findInstance,
  registrationView,
  requireOpen,
  selfServiceRefusal,
} from './registration-rules.ts';

/**
 * The calls marked 'signed in' do their own checks in the method, because the answer depends on
 * whose registration is concerned.
 */
const access = {
  register: [Permission.FLEX_TIME_REGISTER_FOR_ACTIVITY],
  getMyRegistrations: 'signed in',
  getRegisteredPeople: [Permission.VIEW_PROFILE, Permission.FLEX_TIME_MANAGE],
  deleteRegistration: 'signed in',
} as const;

export const registrationCalls = platformService(RegistrationManager, access, school => ({
  register({ personHash, id }, context) {
    const student = callerOf(context);
    requireRight(personHash === student.hash);
    const instance = findInstance(school, id.value);
    const closed = selfServiceRefusal(school, instance, student);
    // Returned as `error` in the response, whereas `deleteRegistration` throws the same text
    // because it has only an empty message to answer with.
    if (closed) return { error: closed };
    const [verdict] = judgePlacement(school, instance, [student]);
    const { elsewhere, refusals } = verdict!;
    // `placePeople` replaces a registration elsewhere in the period without asking, so an
    // assignment there has to stop the student here.
    if (elsewhere?.cannotUnregister) return { error: 'You are assigned to another activity.' };
    if (refusals.length) {
      return {
        error: toRestrictionErrors(student, refusals)
          .map(one => one.message)
          .join(' '),
      };
    }
    // The actor matters to `placePeople`: a student who registers again where they are already
    // assigned keeps `cannotUnregister`, unless they are a FlexTime admin.
    const actor = flexActorOf(school, student);
    const [registration] = placePeople(school, instance, [student], actor, false);
    return { registration: registrationView(registration!, school) };
  },

  getMyRegistrations({ personHash, startDate, endDate }, context) {
    const caller = callerOf(context);
    // An empty hash asks for the caller's own registrations.
    const hash = personHash || caller.hash;
    requireRight(mayViewPagesOf(school, caller, hash));
    // Created once and passed to each row, since `registrationView` would otherwise build new
    // views every time it is called.
    const views = flexViews(school);
    // A person has at most one registration in a period, as they are stored by hash, so a period
    // adds one row or none.
    const registration = periodsIn(school, { startDate, endDate })
      .flatMap(({ id }) => registrationsIn(school, id).get(hash) ?? [])
      .map(one => registrationView(one, school, views));
    return { registration };
  },

  getRegisteredPeople({ id }, context) {
    const caller = callerOf(context);
    const instance = findInstance(school, id);
    const period = flexStore(school).periods.get(instance.periodId)!;
    const now = clock.now();
    // People whom the caller can't see are dropped here, which keeps them out of both `persons`
    // and `checkedInHashes`.
    const registered = registrationsFor(school, instance).flatMap(one => {
      const person = visiblePerson(school, caller, one.personHash);
      return person ? { ...one, person } : [];
    });
    // `checkin` is taken out of the rest and given back to `attendanceOf` only if it is set, so
    // the key is absent rather than undefined.
    return {
      persons: registered.map(({ person, checkin, ...one }) => ({
        person: { ...personFields(person), roleType: person.role, email: person.email },
        cannotUnregister: one.cannotUnregister,
        instanceId: one.instanceId,
        checkedInStatus: attendanceOf({ ...one, ...(checkin && { checkin }) }, period, now),
        checkedInAt: checkin && toDateTime(checkin.time),
      })),
      checkedInHashes: registered.flatMap(one => (one.checkin ? one.personHash : [])),
    };
  },

  deleteRegistration({ id, personHash }, context) {
    const caller = callerOf(context);
    const instance = findInstance(school, id);
    // Only a list with exactly the caller's hash counts as leaving. The same hash given twice, or
    // together with others, is judged by `requireOpen`.
    const isOwn = personHash.length === 1 && personHash[0] === caller.hash;
    if (isOwn && isFlexTimeRegistrant(flexActorOf(school, caller))) {
      const own = registrationsIn(school, instance.periodId).get(caller.hash);
      const closed = selfServiceRefusal(school, instance, caller);
      if (closed) throw new ConnectError(closed, Code.PermissionDenied);
      // Without a registration in this period the check passes, and `removePeople` then finds
      // nothing to remove.
      requireRight(!own?.cannotUnregister);
    } else {
      requireOpen(school, caller, instance);
    }
    // Duplicates and people who aren't registered for this activity cause no error, because
    // `removePeople` skips them.
    const { people } = presentPeople(school, caller, personHash);
    const hashes = people.map(({ hash }) => hash);
    removePeople(school, instance, hashes, caller.hash);
    return {};
  },
}));

export const archiveCalls = platformService(
  FlexTimeManager,
  { archiveFlexTimeRegistration: [Permission.FLEX_TIME_MANAGE] },
  school => ({
    archiveFlexTimeRegistration({ ids }, context) {
      const { registrations, instances } = flexStore(school);
      // Registrations are stored by period and person, not by id, so every period is searched. Ids
      // that match nothing are ignored.
      const archived = [...registrations.values()]
        .flatMap(inPeriod => [...inPeriod.values()])
        .filter(({ id }) => ids.includes(id));
      const caller = callerOf(context);
      // Checks all of them before the first removal, so one person whom the caller can't see makes
      // the whole call fail with nothing changed.
      if (archived.some(({ personHash }) => !visiblePerson(school, caller, personHash))) {
        throw new ConnectError('There is no such registration', Code.NotFound);
      }
      // The ids may belong to different activities and `removePeople` handles one instance at a
      // time, so each registration is removed on its own.
      for (const { instanceId, personHash } of archived) {
        removePeople(school, instances.get(instanceId)!, [personHash], caller.hash);
      }
      return {};
    },
  }),
);
