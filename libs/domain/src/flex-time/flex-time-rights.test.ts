import { expect, it } from 'vitest';
import { toDateTime } from '../date/proto-date-converters.ts';
import { Permission } from '../role/permission.ts';
import {
  type FlexTimeActor,
  canManageActivityRegistration,
  canOverrideRegistration,
} from './flex-time-rights.ts';

const END = new Date(2026, 4, 12, 11, 30);
const BEFORE_END = new Date(2026, 4, 12, 11, 29, 59);
const DEADLINE = {
  $typeName: 'common.DateTime',
  ...toDateTime(new Date(2026, 4, 12, 10)),
} as const;

const actor = (hash: string, ...permissions: Permission[]): FlexTimeActor => ({
  hash,
  role: undefined,
  has: permission => permissions.includes(permission),
});
const admin = actor('helen', Permission.FLEX_TIME_MANAGE);
const teacher = actor('clara', Permission.FLEXTIME_MANAGE_OWN_ACTIVITY);
const colleague = actor('dele', Permission.FLEXTIME_MANAGE_OWN_ACTIVITY);
const helper = actor('oskar');

function instance(period: object = {}) {
  const day = { $typeName: 'common.DateTime', year: 2026, month: 5, day: 12, seconds: 0 } as const;
  return {
    activity: {
      createdByPerson: { hash: 'clara' },
      teacherList: { members: [{ hash: 'oskar' }] },
    } as never,
    period: {
      date: day,
      startTime: '10:50:00',
      endTime: '11:30:00',
      enableActivityManagement: true,
      enableStudentManagement: true,
      ...period,
    },
  };
}

it.each([
  ['an administrator after the end', admin, END, {}, true, true],
  ['the teacher until the end', teacher, BEFORE_END, {}, true, true],
  ['the teacher at the end', teacher, END, {}, false, false],
  [
    'the teacher in a locked period',
    teacher,
    BEFORE_END,
    { enableStudentManagement: false },
    false,
    false,
  ],
  [
    'the teacher after the deadline',
    teacher,
    BEFORE_END,
    { teacherRegistrationDeadline: DEADLINE },
    true,
    false,
  ],
  ['an additional teacher', helper, BEFORE_END, {}, true, true],
  [
    'an additional teacher who has become a parent',
    { ...helper, role: 'PARENT' },
    BEFORE_END,
    {},
    false,
    false,
  ],
  ['another teacher', colleague, BEFORE_END, {}, false, false],
])('lets %s manage registrations or not', (_who, who, now, period, canManage, canOverride) => {
  const offered = instance(period);
  expect(canManageActivityRegistration(who, offered, now)).toBe(canManage);
  expect(canOverrideRegistration(who, offered, now)).toBe(canOverride);
});
