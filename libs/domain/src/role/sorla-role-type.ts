import type { ValueOf } from '../type/value-of.ts';

/** The account role of a person in a Sorla. `#domain/role-catalogue` defines what each may do. */
export const SorlaRoleType = {
  SUPERADMIN: 'SUPERADMIN',
  OWNER: 'OWNER',
  TEACHER: 'TEACHER',
  STAFF: 'STAFF',
  STUDENT_LEADER: 'STUDENT_LEADER',
  STUDENT: 'STUDENT',
  READ_ONLY: 'READ_ONLY',
  MANAGER: 'MANAGER',
  ATTENDEE: 'ATTENDEE',
  PARENT: 'PARENT',
  SCHOOL_MANAGER: 'SCHOOL_MANAGER',
  DISTRICT_LEADER: 'DISTRICT_LEADER',
  DISTRICT_MANAGER: 'DISTRICT_MANAGER',
  KIOSK: 'KIOSK',
} as const;
export type SorlaRoleType = ValueOf<typeof SorlaRoleType>;
