import type { SorlaRoleType } from '#domain/role/sorla-role-type.ts';
import { STAFF_ROLES as STAFF, isStaffRole } from '#domain/role/staff-roles.ts';
import { personFiles } from '../people/person-files.ts';
import { type Person, type School, schoolData } from '../school.ts';
import { preferences } from '../session/preferences.ts';
import { getSetting, sorlaSettings } from '../sorla/sorla-settings.ts';

type Roles = readonly SorlaRoleType[];

const STUDENTS: Roles = ['STUDENT_LEADER', 'STUDENT'];
const GUESTS: Roles = ['PARENT', 'ATTENDEE'];

interface RoleSetting {
  readonly title: string;
  readonly groups: readonly [Roles, Roles];
  readonly immutable?: boolean;
  enabled: boolean;
}

/**
 * Each setting allows its two groups of roles to write to each other. Roles that aren't in a common
 * setting can't.
 */
export const roleSettings = schoolData((): RoleSetting[] => [
  { title: 'Staff with staff', groups: [STAFF, STAFF], enabled: true, immutable: true },
  { title: 'Staff with students', groups: [STAFF, STUDENTS], enabled: true },
  { title: 'Staff with parents and attendees', groups: [STAFF, GUESTS], enabled: true },
  { title: 'Students with students', groups: [STUDENTS, STUDENTS], enabled: false },
  { title: 'Parents and attendees with each other', groups: [GUESTS, GUESTS], enabled: true },
]);

export const isStaff = ({ role }: Person): boolean => isStaffRole(role);

/** The person's own choice. It applies only if the school offers that choice. */
export const wantsMessages = (school: School, { hash }: Person): boolean =>
  preferences(school.region).of(hash)['directMessaging'] !== false;

/** Whether the person can write and receive direct messages. Whoever can't isn't told of new ones. */
export function takesPart(school: School, person: Person): boolean {
  const hasChoice = getSetting(school, 'FEATURE_DIRECT_MESSAGING_PERSONAL_PREFERENCE');
  return (
    sorlaSettings(school).featureToggle.directMessagingEnabled &&
    !person.isArchived &&
    !personFiles(school).fileOf(person).disabledDm &&
    (!hasChoice || wantsMessages(school, person))
  );
}

export function mayMessage(school: School, from: Person, to: Person): boolean {
  const pairs = (a: Roles, b: Roles) => a.includes(from.role) && b.includes(to.role);
  return (
    takesPart(school, from) &&
    takesPart(school, to) &&
    roleSettings(school).some(
      ({ enabled, groups: [a, b] }) => enabled && (pairs(a, b) || pairs(b, a)),
    )
  );
}
