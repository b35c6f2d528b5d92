/*
 * Finds out what stands against placing people in an activity instance, and words it for the
 * answer. judgePlacement only reads the store and returns its objections as data, one verdict for
 * each person. objectionsTo then drops those that staff may override and adds the ones about a
 * registration elsewhere, which judgePlacement reports separately in the verdict. An empty result
 * means that no objection is left, and toRestrictionErrors turns any others into messages.
 */
import { isFullyBooked } from '#domain/flex-time/flex-registration.ts';
import { isFlexTimeAdmin } from '#domain/flex-time/flex-time-rights.ts';
import { MembershipListFlag } from '#domain/membership-list/membership-list-flag.ts';
import {
  type RestrictionCode,
  canRegisterAnyway,
  refusalMessage,
} from '#domain/restriction/restriction-error.ts';
import { restrictionRefusals } from '../checkin/admission.ts';
import { isStudent } from '../checkin/checkins.ts';
import { activeLists } from '../hall-pass/pass-rights.ts';
import { displayNameOf } from '../people/person-view.ts';
import type { SchoolActor } from '../roles/actor-of.ts';
import type { Person, School } from '../school.ts';
import {
  type StoredInstance,
  type StoredRegistration,
  flexStore,
  registrationsIn,
} from './flex-store.ts';
import { isOpenTo } from './own-students.ts';
import { fromDate } from '#domain/date/proto-date-converters.ts';

interface Refusal {
  readonly code: RestrictionCode;
  /**
   * Set only for `NO_PARTY`: the lists concerned, each with the names of its members who are
   * already in the activity.
   */
  readonly noPartyInfo?: readonly { noPartyName: string; conflictPersonName: string[] }[];
}

export interface Verdict {
  readonly person: Person;
  /** The person's registration for another activity in the same period. */
  readonly elsewhere: StoredRegistration | undefined;
  /**
   * A registration elsewhere isn't among these, because whether it matters depends on who asks.
   * `objectionsTo` adds it.
   */
  readonly refusals: readonly Refusal[];
}

/**
 * Checks for each person whether they can be registered for the activity, and which objections
 * there are. People who can be registered take a seat from those after them. People who would have
 * to leave another activity come last, so that they don't take seats from the others.
 */
export function judgePlacement(
  school: School,
  instance: StoredInstance,
  people: readonly Person[],
): Verdict[] {
  const { activities, periods } = flexStore(school);
  const activity = activities.get(instance.activityId)!;
  const inPeriod = registrationsIn(school, instance.periodId);
  // Starts with those registered for this instance and grows with each person judged without
  // objections. With 9 registered, the first such person makes it 10, and the next is judged
  // against 10.
  const present = new Set<string>();
  for (const { instanceId, personHash } of inPeriod.values()) {
    if (instanceId === instance.id) present.add(personHash);
  }
  // Restrictions are evaluated for the date of the period, not for today.
  const restricted = restrictionRefusals(
    school,
    activity.restriction,
    fromDate(periods.get(instance.periodId)!.date!),
  );
  const isOpen = isOpenTo(school, activity);
  const barred = new Set(
    activeLists(school, 'FLEX_NO_REGISTRATION').flatMap(({ members }) => members),
  );
  const noPartyGroups = activeLists(school, 'NO_PARTY')
    .filter(({ flags }) => flags.includes(MembershipListFlag.FLEX_TIME_ENABLED))
    .map(({ name, members }) => ({ name, members: new Set(members) }));

  // Compares with `present`, so it also sees people accepted earlier in the same group. If A and B
  // share a list and neither is registered, A can be accepted and B then gets a refusal that names
  // A.
  function noPartyRefusal({ hash }: Person): Refusal[] {
    const noPartyInfo = noPartyGroups
      .filter(({ members }) => members.has(hash))
      .map(({ name, members }) => ({
        noPartyName: name,
        conflictPersonName: [...members]
          .filter(other => other !== hash && present.has(other))
          .map(other => displayNameOf(school.people.get(other)!)),
      }))
      .filter(({ conflictPersonName }) => conflictPersonName.length);
    return noPartyInfo.length ? [{ code: 'NO_PARTY', noPartyInfo }] : [];
  }

  function judge(person: Person): Verdict {
    const current = inPeriod.get(person.hash);
    // Undefined both for no registration and for one in this instance. The check of `current` two
    // lines below tells these cases apart.
    const elsewhere = current?.instanceId === instance.id ? undefined : current;
    if (!isStudent(person)) return { person, elsewhere, refusals: [{ code: 'NOT_A_STUDENT' }] };
    // Whoever is already registered here has no objections, even if the activity is full or a
    // restriction was added since.
    if (current && !elsewhere) return { person, elsewhere, refusals: [] };
    if (!isOpen(person)) return { person, elsewhere, refusals: [{ code: 'OTHER_SCHOOL' }] };
    // Has to be computed for each person, because `present` grows between them.
    const isFull = isFullyBooked({ registered: present.size, spaces: activity.registrationLimit });
    const refusals: Refusal[] = [
      ...restricted(person).map(code => ({ code })),
      ...(barred.has(person.hash) ? [{ code: 'NO_REGISTRATION' as const }] : []),
      ...noPartyRefusal(person),
      ...(isFull ? [{ code: 'NO_SEATS' as const }] : []),
    ];
    // Somebody with an objection takes no seat from those judged after them.
    if (!refusals.length) present.add(person.hash);
    return { person, elsewhere, refusals };
  }

  // Without a registration the fallback is this instance's own id, so the person doesn't count as
  // being elsewhere.
  const isElsewhere = ({ hash }: Person) =>
    (inPeriod.get(hash)?.instanceId ?? instance.id) !== instance.id;
  const verdicts = new Map(
    [...people.filter(one => !isElsewhere(one)), ...people.filter(isElsewhere)].map(person => [
      person.hash,
      judge(person),
    ]),
  );
  // The order of judging differs from the order of the input, so the verdicts are put back into
  // the latter.
  return people.map(({ hash }) => verdicts.get(hash)!);
}

/**
 * Returns the objections that remain after staff have been asked. `isAccepted` means that they want
 * to register the person anyway. That overrides restrictions, missing seats and other
 * registrations, but only administrators can override an assignment.
 */
export function objectionsTo(
  { elsewhere, refusals }: Verdict,
  by: SchoolActor,
  isAccepted: boolean,
): readonly Refusal[] {
  // Overriding is all or nothing: a single objection that can't be overridden keeps the others as
  // well.
  const canOverride = refusals.every(({ code }) => canRegisterAnyway(code));
  const remaining = isAccepted && canOverride ? [] : refusals;
  if (!elsewhere) return remaining;
  // An assignment elsewhere gives way only if an administrator accepts it. For other staff it
  // remains, even when `isAccepted` has cleared all refusals.
  if (elsewhere.cannotUnregister && !(isAccepted && isFlexTimeAdmin(by))) {
    return [...remaining, { code: 'ASSIGNED_ELSEWHERE' }];
  }
  return isAccepted ? remaining : [...remaining, { code: 'REGISTERED_ELSEWHERE' }];
}

export const toRestrictionErrors = (person: Person, refusals: readonly Refusal[]) =>
  refusals.map(({ code, noPartyInfo = [] }) => ({
    code,
    personHash: person.hash,
    personName: displayNameOf(person),
    message: refusalMessage(code, displayNameOf(person))!,
    noPartyInfo: [...noPartyInfo],
  }));
